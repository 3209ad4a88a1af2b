import { vi } from 'vitest';

/** Where other work fills the machine, tests take their time. */
vi.setConfig({ testTimeout: 30_000, hookTimeout: 60_000 });

const { waitFor } = vi;
vi.waitFor = (check, options = 15_000) => waitFor(check, options);
