/** What the phone itself knows lies in cookies: a log-out empties everything else that a page can keep. */
export function remembered(name: string): string | undefined {
  const start = `phone-${name}=`;
  const cookie = document.cookie.split('; ').find((entry) => entry.startsWith(start));
  return cookie && decodeURIComponent(cookie.slice(start.length));
}

export function remember(name: string, value: string): void {
  document.cookie = `phone-${name}=${encodeURIComponent(value)}; path=/; max-age=31536000; samesite=lax`;
}
