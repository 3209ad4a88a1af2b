let latest = 0;

/**
 * For the name of a new photo: the time in milliseconds, moved by chance below `spread`. No two are the same, since the
 * object store keeps one photo under a name.
 */
export function fileNumber(spread = 1): number {
  latest = Math.max(latest + 1, Date.now() + Math.floor(Math.random() * spread));
  return latest;
}
