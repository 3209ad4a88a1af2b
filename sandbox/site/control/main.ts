/*
 * Drives the control page in the browser: it polls the sandbox server and draws what still waits
 * for somebody. Each round of `refresh` fetches customers, kitchens, orders, phone codes and mails
 * together and hands them to the functions that draw the lists. Action buttons carry their request
 * and body in data attributes, so one click listener on the document serves rows drawn at any
 * time. Clicks, the push form and the start-over dialog all go through `send`, which posts,
 * reports in the toast and refreshes. The script looks up its elements while it loads, so the
 * markup must come before it.
 */
import { type Mail, type Sms } from '../../post/boxes';
import { type Customer, type Kitchen, type Order } from '../../store/records';
import { html, show } from './html';

const shownOrders = 8;
const shownMessages = 8;
const refreshMs = 2000;

type Tone = 'waiting' | 'going' | 'failed' | '';

/**
 * Needs an entry for each status that has next steps, because `showOrders` unpacks the entry
 * without a check and would throw on a gap.
 */
const words: Record<string, [word: string, icon: string, tone: Tone]> = {
  reserved: ['Waiting', 'time', 'waiting'],
  delivery: ['Waiting, delivery', 'bicycle', 'waiting'],
  confirmed: ['Confirmed', 'checkmark-circle', 'going'],
  checked_in: ['Checked in', 'qr-code', 'going'],
  delivered: ['Delivered', 'bicycle', ''],
};

/** What the other side or time could do with an order, by its status. */
function nextSteps({ status, orderActionType }: Order): [word: string, status: string][] {
  // Here 'delivery' is a status: a delivery order that nobody has confirmed yet. The kind of order
  // is in `orderActionType`.
  if (status === 'reserved' || status === 'delivery') {
    return [
      ['Confirm', 'confirmed'],
      ['Reject', 'rejected'],
      ['Let it expire', 'auto_cancel_reservation'],
    ];
  }
  if (status === 'confirmed') {
    // Pickups and reservations are both checked in; only a delivery is delivered. 'Complete' is
    // offered beside this step, so the hand-over can be skipped.
    const handOver = orderActionType === 'delivery' ? ['Deliver', 'delivered'] : ['Check in', 'checked_in'];
    return [handOver as [string, string], ['Complete', 'completed']];
  }
  // An empty list means that nothing is left to do; `showOrders` drops such orders by it.
  return status === 'checked_in' || status === 'delivered' ? [['Complete', 'completed']] : [];
}

/**
 * `request` is method and path in one string, parted at the space: 'GET /sms' fetches
 * `/_sandbox/sms`. An HTTP error does not reject, as fetch rejects only when no response arrives;
 * its JSON body comes back like any other, and `send` reads the error from there.
 */
async function ask<T>(request: string, body?: object): Promise<T> {
  const [method, path] = request.split(' ');
  const headers = { 'Content-Type': 'application/json' };
  const response = await fetch(`/_sandbox${path}`, { method, ...(body && { headers, body: JSON.stringify(body) }) });
  return response.json();
}

/** A button that sends a request of the control door. */
const button = (word: string, request: string, body: object, kind = 'outline') =>
  html`<button class="button small-button ${kind}" data-request="${request}" data-body="${JSON.stringify(body)}">
    ${word}
  </button>`;

const empty = (text: string) => html`<p class="nothing">${text}</p>`;
/**
 * Stored times name no zone. The added Z has them read as UTC, and the browser then shows them in
 * its own zone.
 */
const clock = (time: string) =>
  new Date(`${time}Z`).toLocaleString('en', { weekday: 'short', hour: '2-digit', minute: '2-digit' });

function showKitchens(kitchens: Kitchen[]): void {
  const waiting = kitchens.filter(({ isVerified, isDeleted }) => !isVerified && !isDeleted);
  const rows = waiting.map(
    ({ id, businessName, firstName, lastName, city, profileCover }) => html`
      <li class="row">
        <img class="thumb" src="${profileCover || '/cdn/business-media/cover/B1.jpg'}" alt="" />
        <div class="row-text">
          <p class="strong">${businessName}</p>
          <p class="small soft">${[`${firstName} ${lastName}`.trim(), city].filter(Boolean).join(', ')}</p>
        </div>
        ${button('Approve', `POST /kitchens/${id}/approval`, { approved: true }, '')}
      </li>
    `,
  );
  show('kitchens', rows.length ? html`${rows}` : empty('Every kitchen is approved.'));
}

function showIdentities(customers: Customer[]): void {
  // Compares with null on purpose: false is a decision too, and a looser test would bring rejected
  // customers back into the list.
  const waiting = customers.filter(
    ({ governmentIdPhotos, selfie, isGovernmentIdVerified }) =>
      (governmentIdPhotos || selfie) && isGovernmentIdVerified === null,
  );
  const rows = waiting.map(({ id, firstName, lastName, email, governmentIdPhotos, selfie }) => {
    // The photos are JSON text or null, the selfie a single address or null. '["a.jpg"]' without a
    // selfie gives one photo; with one, the selfie comes last.
    const photos: string[] = [...JSON.parse(governmentIdPhotos || '[]'), selfie].filter(Boolean);
    const request = `POST /customers/${id}/identity`;
    return html`
      <li class="identity">
        <p><span class="strong">${firstName} ${lastName}</span> <span class="small soft">${email}</span></p>
        <div class="photos">
          ${photos.map(
            (photo, index) =>
              html`<a href="${photo}" target="_blank"
                ><img class="thumb" src="${photo}" alt="Photo ${index + 1}"
              /></a>`,
          )}
        </div>
        <div class="actions">
          ${button('Accept', request, { accepted: true }, '')}
          ${button('Reject', request, { accepted: false }, 'quiet')}
        </div>
      </li>
    `;
  });
  show('identities', rows.length ? html`${rows}` : empty('No photos to check.'));
}

function showOrders(orders: Order[], customers: Customer[], kitchens: Kitchen[]): void {
  // Sorts before cutting, so the newest eight stay; older ones move up when those are done.
  // `filter` has made a new array, so sorting in place leaves the fetched one alone.
  const open = orders
    .filter((order) => nextSteps(order).length)
    .sort((a, b) => b.dateAdded.localeCompare(a.dateAdded))
    .slice(0, shownOrders);
  const rows = open.map((order) => {
    const { id, status, customerId, businessId, lines, dineInStart } = order;
    const [word, icon, tone] = words[status]!;
    const guest = customers.find((customer) => customer.id === customerId)?.firstName ?? 'Somebody';
    const kitchen = kitchens.find((entry) => entry.id === businessId)?.businessName ?? '';
    const dish = lines.map(({ offerTitle }) => offerTitle).join(', ');
    return html`
      <li class="order">
        <div class="order-head">
          <p class="strong one-line">${dish}</p>
          <span class="status ${tone}"><i class="icon" style="--icon: url(/site/icons/${icon}.svg)"></i>${word}</span>
        </div>
        <p class="small soft">${guest} at ${kitchen}, ${clock(dineInStart)} <span class="faint">#${id}</span></p>
        <div class="actions">
          ${nextSteps(order).map(([step, next], index) =>
            button(step, `POST /orders/${id}/status`, { status: next, signal: true }, index ? 'quiet' : 'outline'),
          )}
        </div>
      </li>
    `;
  });
  show('orders', rows.length ? html`${rows}` : empty('No order waits for anybody.'));
}

function showMessages(sms: Sms[], mails: Mail[]): void {
  // Both kinds get the same fields so that they can be sorted as one list; an empty string marks a
  // part that a message lacks.
  const all = [
    ...sms.map(({ number, code, at }) => ({
      at,
      to: number,
      icon: 'phone-portrait',
      title: 'Phone code',
      code,
      text: '',
      link: '',
    })),
    ...mails.map(({ to, subject, text, code = '', link = '', at }) => ({
      at,
      to,
      icon: 'mail',
      title: subject,
      code,
      text,
      link,
    })),
  ];
  // The limit counts both kinds together, so eight newer mails push out every phone code.
  const newest = all.sort((a, b) => b.at.localeCompare(a.at)).slice(0, shownMessages);
  const rows = newest.map(
    ({ at, to, icon, title, code, text, link }) => html`
      <li class="row">
        <i class="icon soft" style="--icon: url(/site/icons/${icon}.svg)"></i>
        <div class="row-text">
          <p class="strong">${title}</p>
          <p class="small soft">${to}, ${clock(at)}</p>
          ${!code && !link && html`<p class="small">${text}</p>`}
        </div>
        ${code && html`<span class="code">${code}</span>`}
        ${link && html`<a class="button small-button outline" href="${link}" target="_blank">Open link</a>`}
      </li>
    `,
  );
  show('messages', rows.length ? html`${rows}` : empty('Phone codes and mails of the app arrive here.'));
}

const receivers = document.querySelector<HTMLSelectElement>('#push select')!;

function showReceivers(customers: Customer[], kitchens: Kitchen[]): void {
  const name = ({ firstName, lastName, id }: Customer) => `${firstName} ${lastName}`.trim() || `Guest ${id}`;
  const isHost = ({ id }: Customer) => kitchens.some(({ customerId }) => customerId === id);
  // The value joins id and side, which the submit handler splits again. Customer 7 with a kitchen
  // gets '7 customer' and '7 host'; without one, the second entry is just false.
  const options = customers.flatMap((customer) => [
    html`<option value="${customer.id} customer">${name(customer)}</option>`,
    isHost(customer) && html`<option value="${customer.id} host">${name(customer)}, as host</option>`,
  ]);
  // Read before the options are redrawn and put back after, or polling could undo the choice while
  // somebody fills in the form.
  const chosen = receivers.value;
  show(receivers.id, html`${options}`);
  if (chosen) receivers.value = chosen;
}

async function refresh(): Promise<void> {
  // If one request fails, the whole round rejects and nothing is drawn from half the data.
  const [customers, kitchens, orders, sms, mails] = await Promise.all([
    ask<Customer[]>('GET /state/customers'),
    ask<Kitchen[]>('GET /state/kitchens'),
    ask<Order[]>('GET /state/orders'),
    ask<Sms[]>('GET /sms'),
    ask<Mail[]>('GET /mail'),
  ]);
  showKitchens(kitchens);
  showIdentities(customers);
  showOrders(orders, customers, kitchens);
  showMessages(sms, mails);
  showReceivers(customers, kitchens);
}

const toast = document.getElementById('toast')!;
let toastTimer: ReturnType<typeof setTimeout>;

function say(text: string): void {
  toast.textContent = text;
  toast.hidden = false;
  // Without this, the timer of an earlier message would hide the new one too soon.
  clearTimeout(toastTimer);
  toastTimer = setTimeout(() => (toast.hidden = true), 2500);
}

async function send(request: string, body: object, done: string): Promise<void> {
  const reply = await ask<{ status?: string; data?: { code: string } }>(request, body);
  say(reply.status === 'error' ? `That did not work: ${reply.data?.code}` : done);
  await refresh();
}

document.addEventListener('click', (event) => {
  const pressed = (event.target as Element).closest<HTMLButtonElement>('[data-request]');
  if (!pressed) return;
  // Disabled before sending, so that a double click does not send the request twice.
  pressed.disabled = true;
  void send(pressed.dataset['request']!, JSON.parse(pressed.dataset['body']!), `Done: ${pressed.innerText.trim()}`);
});

document.getElementById('push')!.addEventListener('submit', (event) => {
  event.preventDefault();
  const form = new FormData(event.target as HTMLFormElement);
  // '7 host' becomes customerId '7', still a string, and side 'host'.
  const [customerId, side] = String(form.get('receiver')).split(' ');
  const body = { customerId, side, message: form.get('message'), payload: form.get('payload') };
  void send('POST /push', body, 'Push sent');
});

const dialog = document.querySelector('dialog')!;
document.getElementById('start-over')!.addEventListener('click', () => dialog.showModal());
dialog.addEventListener('close', () => {
  if (dialog.returnValue) void send('POST /reset', { seed: dialog.returnValue }, 'Everything is new');
  // Closing with Escape leaves `returnValue` as it was. Without clearing it, an earlier 'full'
  // would reset the world again.
  dialog.returnValue = '';
});

async function keepFresh(): Promise<void> {
  // A hidden tab asks nothing but keeps its timer. The catch also keeps the loop alive, as a
  // rejection here would skip the next `setTimeout`.
  if (!document.hidden) await refresh().catch(() => say('The server does not answer.'));
  // Set only after the round has ended, so slow answers never pile up.
  setTimeout(keepFresh, refreshMs);
}
void keepFresh();
