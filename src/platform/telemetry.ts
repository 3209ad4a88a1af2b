/** Where analytics and error reports of sandbox builds go, so that tests and people can read them there. */
export async function sendToSandbox(kind: 'screen' | 'event' | 'error', name: string, value?: string): Promise<void> {
  await fetch('/telemetry', {
    method: 'POST',
    headers: { 'Content-Type': 'application/json' },
    body: JSON.stringify({ kind, name, value }),
    keepalive: true,
  }).catch(() => undefined);
}
