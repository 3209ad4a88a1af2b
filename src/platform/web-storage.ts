/** What the browser refused to store. */
const refused = new Map<string, string>();

/**
 * The web view's own storage, for small texts. It never fails: where a browser lets nothing be stored, or has no room
 * left, the texts last until the app is closed.
 */
export const webStorage = {
  getItem(key: string): string | null {
    return refused.get(key) ?? attempt(() => localStorage.getItem(key)) ?? null;
  },

  /** Whether the text outlives the app. */
  setItem(key: string, text: string): boolean {
    refused.set(key, text);
    return attempt(() => (localStorage.setItem(key, text), refused.delete(key))) ?? false;
  },

  removeItem(key: string): void {
    refused.delete(key);
    attempt(() => localStorage.removeItem(key));
  },

  clear(): void {
    refused.clear();
    attempt(() => localStorage.clear());
  },
};

function attempt<T>(use: () => T): T | undefined {
  try {
    return use();
  } catch {
    return undefined;
  }
}
