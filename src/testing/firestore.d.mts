/** Starts an empty Firestore in memory, on a free port. */
export function startFirestore(): Promise<{ port: number; stop: () => void }>;
