/*
 * Puts together the fixed HTML of the control page once, when the module loads. The lists and the
 * receiver select start empty; the control script finds them by their ids and fills them, so an id
 * changed here must change there too.
 */
import { logo, page } from '../page';

/**
 * Inserts both values unescaped, so pass only fixed text.
 */
const section = (id: string, title: string) =>
  `<section><h2 class="heading">${title}</h2><ul class="rows" id="${id}"></ul></section>`;

/** Examples of what the app understands. */
const payloads = [
  'type=order,orderId=3003',
  'type=reserved,orderId=3004',
  'type=email_verified',
  'type=business_approved',
];

/**
 * The script tag stands last because the script looks up its elements at once. The values of the
 * dialog's buttons are what the script sends as the seed, so 'full' and 'empty' must stay names
 * the server knows. The first payload fills the field, and the datalist suggests all four.
 */
export const controlPage = page(
  'Sandbox',
  `
<header class="control-head">
  ${logo}
  <a class="button small-button plain" href="/">Open app</a>
  <button class="button small-button quiet" id="start-over">Start over</button>
</header>
<main class="control">
  <div>
    ${section('messages', 'Phone codes and mails')}
    ${section('kitchens', 'Kitchens waiting for approval')}
    ${section('identities', 'Identity photos waiting')}
    <section>
      <h2 class="heading">Send a push</h2>
      <form class="stack" id="push">
        <div class="field"><div class="field-body"><label for="receiver">To</label><select id="receiver" name="receiver"></select></div></div>
        <div class="field"><div class="field-body"><label for="message">Message</label><input id="message" name="message" value="Your order is ready" required></div></div>
        <div class="field"><div class="field-body"><label for="payload">Payload</label><input id="payload" name="payload" list="payloads" value="${payloads[0]}"></div></div>
        <datalist id="payloads">${payloads.map((payload) => `<option value="${payload}">`).join('')}</datalist>
        <button class="button">Send</button>
      </form>
    </section>
  </div>
  ${section('orders', 'Orders')}
</main>
<dialog class="dialog" aria-labelledby="question">
  <form method="dialog">
    <p class="heading" id="question">Start over?</p>
    <p>All accounts, orders and messages of this world are replaced.</p>
    <div class="choices">
      <button class="button" value="full">With kitchens and guests</button>
      <button class="button outline" value="empty">Empty</button>
      <button class="button quiet" value="">Cancel</button>
    </div>
  </form>
</dialog>
<p class="toast control-toast" id="toast" role="status" hidden></p>
<script src="/site/control.js"></script>`,
);
