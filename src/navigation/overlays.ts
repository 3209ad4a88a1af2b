import { Injectable, Injector, type Type, inject } from '@angular/core';
import { ModalController } from '@ionic/angular/modal-controller';
import type {
  ActionSheetOptions,
  AlertOptions,
  ModalOptions,
  OverlayEventDetail,
  ToastOptions,
} from '@ionic/core/components';
import { Openings } from './openings';
import { appear, vanish } from './transitions';
import { whenIdle } from './when-idle';

const alertCode = () => import('@ionic/angular/alert-controller');
const toastCode = () => import('@ionic/angular/toast-controller');
const actionSheetCode = () => import('@ionic/angular/action-sheet-controller');

/** What lies over the pages and is no page itself. */
@Injectable({ providedIn: 'root' })
export class Overlays {
  private readonly injector = inject(Injector);
  private readonly modals = inject(ModalController);
  private readonly openings = inject(Openings);

  constructor() {
    // The first page does without these, but they must also open when the network is gone.
    whenIdle(() => void Promise.all([alertCode(), toastCode(), actionSheetCode()]).catch(() => undefined));
    document.addEventListener('submit', () => this.closeToasts(), { capture: true });
  }

  /** Shows an alert and waits for the answer. Asked for again before it stands, it shows once. */
  async alert(options: AlertOptions): Promise<OverlayEventDetail> {
    const shown = await this.openings.once(`${options.header}\n${options.message}`, async () => {
      const { AlertController } = await alertCode();
      const alert = await this.injector.get(AlertController).create(options);
      const answer = answerOf(alert);
      await alert.present();
      alert.querySelector<HTMLElement>('input, textarea')?.focus();
      return { answer };
    });
    return shown?.answer ?? {};
  }

  /** Shows a question and tells whether the user accepts. */
  async confirm(options: AlertOptions, refuse: string, accept: string): Promise<boolean> {
    const buttons = [
      { text: refuse, role: 'cancel' },
      { text: accept, role: 'accept' },
    ];
    return (await this.alert({ ...options, buttons })).role === 'accept';
  }

  /** Shows choices at the lower edge and waits for the `data` of the tapped one. */
  async actionSheet<T>(options: ActionSheetOptions): Promise<T | undefined> {
    this.closeToasts();
    const shown = await this.openings.once(actionSheetCode, async () => {
      const { ActionSheetController } = await actionSheetCode();
      const sheet = await this.injector.get(ActionSheetController).create(options);
      const answer = answerOf<T>(sheet);
      await sheet.present();
      return { answer };
    });
    return (await shown?.answer)?.data;
  }

  /** Shows a toast above what stands at the lower edge, and waits until it has gone. The next try closes it. */
  async toast(options: ToastOptions, { closesWithPage = false } = {}): Promise<OverlayEventDetail> {
    const { ToastController } = await toastCode();
    const toast = await this.injector.get(ToastController).create(options);
    const gone = new AbortController();
    const on = (event: string, react: (event: Event) => void) =>
      document.addEventListener(event, react, { capture: true, signal: gone.signal });

    liftAboveFoot(toast);
    const lift = () => void setTimeout(() => liftAboveFoot(toast)); // once the page or modal has really gone
    on('ionNavDidChange', lift);
    on('ionModalDidDismiss', lift);
    if (closesWithPage)
      on('ionViewWillLeave', ({ target }) => (target as Element).matches('ion-nav > *') && toast.dismiss());
    await toast.present();
    const end = await toast.onDidDismiss();
    gone.abort();
    return end;
  }

  /** For the next try, or a step that has nothing to do with what they say. */
  closeToasts(): void {
    for (const toast of document.querySelectorAll('ion-toast')) void toast.dismiss();
  }

  /** Shows a component in a box in the middle of the screen. It closes itself, as a page does. */
  box(component: Type<unknown>, options: Omit<ModalOptions, 'component'> = {}): Promise<HTMLIonModalElement> {
    return this.open({
      ...options,
      component,
      cssClass: ['centred-box', ...[options.cssClass ?? []].flat()],
      enterAnimation: appear,
      leaveAnimation: vanish,
    });
  }

  /** Shows a component in a sheet at the lower edge, where messages stand, and waits for the value it closes with. */
  async sheet<T>(component: Type<unknown>, label: string, componentProps: object = {}): Promise<T | undefined> {
    this.closeToasts();
    const htmlAttributes = { 'aria-label': label };
    const options = { component, componentProps: { ...componentProps }, cssClass: 'bottom-sheet', htmlAttributes };
    const sheet = await this.openings.once(component, () => this.open(options));
    return (await sheet?.onDidDismiss<T>())?.data;
  }

  private async open(options: ModalOptions): Promise<HTMLIonModalElement> {
    const modal = await this.modals.create(options);
    await modal.present();
    return modal;
  }
}

/**
 * Of a dialog that is about to open. It comes as the dialog begins to close, since Safari opens a file picker only while
 * it works on the tap. The focus is back by then: a dialog that follows at once returns it to the same place.
 */
async function answerOf<T>(dialog: HTMLIonAlertElement | HTMLIonActionSheetElement): Promise<OverlayEventDetail<T>> {
  const { activeElement } = document;
  const answer = await dialog.onWillDismiss<T>();
  if (activeElement instanceof HTMLElement) activeElement.focus();
  return answer;
}

/** What has buttons at the lower edge. */
function footOnTop(): HTMLElement | undefined {
  const atLowerEdge = document.elementsFromPoint(innerWidth / 2, innerHeight - 1);
  const lowest = atLowerEdge.find((element) => !element.closest('.loader')); // a loader is about to go
  const foot = lowest?.closest<HTMLElement>('.tab-bar, footer');
  return foot?.querySelector<HTMLElement>('.tab-plus') ?? foot ?? undefined; // which sticks out
}

/** A toast at the lower edge of the screen would lie on the buttons there. */
function liftAboveFoot(toast: HTMLIonToastElement): void {
  const foot = toast.position === 'bottom' && footOnTop();
  const height = foot ? innerHeight - foot.getBoundingClientRect().top : 0;
  toast.style.translate = height ? `0 calc(var(--safe-bottom) - ${height}px)` : '';
}
