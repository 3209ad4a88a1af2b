/** What every browser has and jsdom lacks. */
globalThis.matchMedia ??= () => ({ matches: false }) as MediaQueryList;

/** Never idle. Else the app begins to fetch code ahead, a file of tests ends meanwhile, and the next one lacks that code. */
globalThis.requestIdleCallback = () => 0;

/** Nothing comes into sight. */
globalThis.IntersectionObserver ??= class {
  observe() {}
  disconnect() {}
} as unknown as typeof IntersectionObserver;
