/** Builds the sandbox and starts it on a free port, its state in memory. Plain Node: the specs have no types of it. */
export function startProcess(): Promise<{ origin: string; stop: () => Promise<void> }>;
