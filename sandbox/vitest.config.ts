import { defineConfig } from 'vitest/config';

export default defineConfig({
  test: {
    include: ['sandbox/**/*.spec.ts', 'scripts/*.spec.mjs'],
    // Where other work fills the machine, tests take their time.
    testTimeout: 30_000,
    hookTimeout: 60_000,
  },
});
