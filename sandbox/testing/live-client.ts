interface Event {
  name: string;
  // The tests read events of every shape.
  // eslint-disable-next-line @typescript-eslint/no-explicit-any
  data: any;
}

/** A tab's live stream: `await tab.next('push')` gives the next event of that name, in order. */
export async function openTab(origin: string, client: string) {
  const stop = new AbortController();
  const response = await fetch(`${origin}/live?client=${client}`, { signal: stop.signal });
  const arrived: Event[] = [];
  let wake = () => {};

  void (async () => {
    let text = '';
    for await (const chunk of response.body!.pipeThrough(new TextDecoderStream())) {
      const events = (text + chunk).split('\n\n');
      text = events.pop()!;
      for (const event of events) {
        const [, name, data] = /^event: (.+)\ndata: (.+)$/.exec(event) ?? [];
        if (name) arrived.push({ name, data: JSON.parse(data!) });
      }
      wake();
    }
  })().catch(() => undefined);

  return {
    arrived,
    async next(name: string): Promise<Event['data']> {
      for (;;) {
        const index = arrived.findIndex((event) => event.name === name);
        if (index >= 0) return arrived.splice(index, 1)[0]!.data;
        await new Promise<void>((resolve) => (wake = resolve));
      }
    },
    close: () => stop.abort(),
  };
}
