/** What every browser has and jsdom lacks. */
globalThis.matchMedia ??= () => ({ matches: false }) as MediaQueryList;
