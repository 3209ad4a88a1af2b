/** Text that is safe to put into the page. */
class Html {
  constructor(readonly text: string) {}
}

type Part = string | number | Html | null | undefined | false | Part[];

const signs: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;', "'": '&#39;' };

function write(part: Part): string {
  if (Array.isArray(part)) return part.map(write).join('');
  if (part instanceof Html) return part.text;
  if (part === null || part === undefined || part === false) return '';
  return String(part).replace(/[&<>"']/g, (sign) => signs[sign]!);
}

/** Puts values into markup; whatever is not markup itself is escaped. */
export function html(markup: TemplateStringsArray, ...parts: Part[]): Html {
  return new Html(markup.reduce((text, piece, index) => text + write(parts[index - 1]) + piece));
}

/** Changes the page only when there is something new, so that a button under the finger stays there. */
export function show(id: string, content: Html): void {
  const element = document.getElementById(id)!;
  if (element.dataset['shown'] === content.text) return;
  element.dataset['shown'] = content.text;
  element.innerHTML = content.text;
}
