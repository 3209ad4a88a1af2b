/*
 * Opens the app's dialogs, toasts, popovers, pickers, loaders and modals from a row of buttons and
 * prints what each hands back. The labels are the keys of `actions`, and `run` looks up the
 * function, awaits it and writes 'resolved' or 'rejected' with the value. Services that answer
 * through a callback are wrapped in a promise, so that they fit the same path. The result line has
 * a second use as the element to which popovers are attached.
 */
import { Component, ElementRef, type OnInit, inject } from '@angular/core';
import { IonButton, IonContent, IonHeader, IonTitle, IonToolbar } from '@ionic/angular';
import { HostToastService } from '../biz/providers/host-toast.service';
import { AlertService } from '../consumer/services/dialogs/alert.service';
import { PopoverService } from '../consumer/services/dialogs/popover.service';
import { Prompts } from '../consumer/services/dialogs/prompts';
import { ShareService } from '../consumer/services/dialogs/share.service';
import { ToastService } from '../consumer/services/dialogs/toast.service';
import { type LanguageCode, Languages } from '../languages/languages';
import { LoadingService } from '../navigation/loading.service';
import { Modals } from '../navigation/modals';
import { NavStack } from '../navigation/nav-stack';
import { Permissions } from '../platform/permissions';
import { WheelPicker } from '../platform/wheel-picker';

const HOURS = ['05 PM', '06 PM', '07 PM', '08 PM', '09 PM', '10 PM'];
/**
 * Holds what both wheel trials share; the columns are added where it is spread. The preset must be
 * spelt exactly like its entry in HOURS.
 */
const WHEEL = { title: 'Delivery At', presets: ['07 PM'], cancelText: 'Cancel', selectText: 'Select' };
/**
 * One slot is disabled and one leaves the flag out, so both kinds are on show.
 */
const SLOTS = [
  { _dineInStart: '01 PM', _dineInEnd: '03 PM', isDisabled: true },
  { _dineInStart: '05 PM', _dineInEnd: '07 PM' },
];

/** Shows everything with which the app talks to the user, and what came of it. In sandbox builds only. */
@Component({
  selector: 'app-try-dialogs-page',
  imports: [IonButton, IonContent, IonHeader, IonTitle, IonToolbar],
  template: `
    <ion-header>
      <ion-toolbar><ion-title>Dialogs</ion-title></ion-toolbar>
    </ion-header>
    <ion-content class="ion-padding">
      <p>Result: {{ result }}</p>
      @for (name of names; track name) {
        <ion-button size="small" (click)="run(name)">{{ name }}</ion-button>
      }
    </ion-content>
  `,
})
export class TryDialogsPage implements OnInit {
  /**
   * LookPage passes its own language under this name; 'en' holds when the page is opened without
   * one. It has to be set before `ngOnInit`, which reads it once.
   */
  language: LanguageCode = 'en';

  protected result = 'none';

  private readonly languages = inject(Languages);
  private readonly alert = inject(AlertService);
  private readonly prompts = inject(Prompts);
  private readonly toast = inject(ToastService);
  private readonly hostToast = inject(HostToastService);
  private readonly loader = inject(LoadingService);

  private readonly stack = inject(NavStack);
  private readonly modals = inject(Modals);
  private readonly popover = inject(PopoverService);
  private readonly share = inject(ShareService);
  private readonly wheel = inject(WheelPicker);
  private readonly permissions = inject(Permissions);
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  /**
   * Functions and not results, so that no dialog opens while the page is being built. What an
   * entry returns is what gets printed, so an entry in braces without a `return` prints no value.
   */
  private readonly actions: Record<string, () => unknown> = {
    Alert: () => this.alert.show('WAITING_FOR_APPROVAL'),
    Question: () => this.alert.confirmAlert('KITCHEN_CREATE_POPUP_TEXT'),
    Stacked: () => this.alert.notificationAlert('WAITING_FOR_APPROVAL'),
    'Kitchen popup': () => this.alert.kitchenCreatePopup(),
    'Business popup': () => this.alert.customePopup('<b>Bold</b><img src="x" onerror="window.harmed = true">'),
    'Order popup': () => this.alert.orderCompletePopup('Was <b>the order</b> completed?'),
    Reply: () => this.alert.instructionReply(),
    Prompt: () => this.alert.plgDialogs.prompt('How many seats?', 'Seats', ['Save', 'Cancel'], '', 4, 3),
    Note: () => this.prompts.takeInputInAlert({ title: 'ADDITIONAL_NOTES' }),
    Toast: () => this.toast.show({ message: 'WAITING_FOR_APPROVAL', showCloseButton: true }, true),
    'Host toast': () => this.hostToast.show({ message: 'YES', duration: 0 }),
    Hint: () => this.popover.showPopover(this.heading(), 'showPhotos', 'Tap here to change the photos'),
    // The selector reports through a callback, which here is the resolve function of the promise.
    // Until a slot is reported, the result line stays at 'waiting'.
    Slots: () => new Promise((chosen) => this.popover.showTimeSelector(this.heading(), SLOTS, chosen)),
    // One column of hours; the next entry puts a column of days beside it, with the same title and
    // preset.
    Wheel: () => this.wheel.show({ ...WHEEL, columns: [HOURS] }),
    'Two wheels': () => this.wheel.show({ ...WHEEL, columns: [HOURS, ['Today', 'Tomorrow']] }),
    // `done` goes in as the last argument for the same reason as in 'Slots': the promise ends when
    // the service calls it.
    Share: () => new Promise((done) => this.share.share('Try this', 'Kitchnest', '', 'https://example.com/m/1', done)),
    Instagram: () => this.share.canShareVia('instagram', 'Try this', '', '', 'https://example.com/m/1'),
    Ask: () => this.permissions.request('location'),
    Settings: () => this.permissions.openSettings(),
    Status: () => this.permissions.status('location'),
    'Next page': () => this.stack.push('TryPage'),
    // The empty parameters leave TryPage at its defaults, title 'First' and count 1. The two names
    // choose the animations, which are the only difference from the entry below.
    Modal: () => this.modals.open('TryPage', {}, { enter: 'slide-in-modal', leave: 'slide-out-modal' }),
    'Modal from afar': () =>
      this.modals.open('TryPage', {}, { enter: 'modal-scale-up-enter', leave: 'modal-scale-up-leave' }),
    Loader: () => this.loader.showLoading('Creating <b>your kitchen</b>'),
    'Two loaders': () => {
      // Neither loader is awaited, so the second is asked for while the first may still be
      // appearing. The action itself ends at once, and the result says 'resolved' while they are
      // on screen.
      this.loader.showLoading('One');
      this.loader.showLoading('Two', true, 300);
    },
  };
  /**
   * Reads `actions`, so it has to be declared after it.
   */
  protected readonly names = Object.keys(this.actions);

  async ngOnInit() {
    await this.languages.use(this.language);
  }

  /**
   * Finds the first paragraph of the page, which is the result line. The `!` holds because the
   * template draws it without a condition and the actions run only from a click, after it was
   * drawn. Another paragraph placed above it would move the popovers there.
   */
  private heading(): Element {
    return this.element.querySelector('p')!;
  }

  protected async run(name: string): Promise<void> {
    this.result = 'waiting';
    try {
      // A value is printed as JSON, so a text appears in quotes and can be told from a number.
      // Where there is no value, the line is just 'resolved'.
      this.result = `resolved ${JSON.stringify(await this.actions[name]()) ?? ''}`;
    } catch (reason) {
      // Printed as JSON as well, since a plain object put straight into the text would read
      // '[object Object]'.
      this.result = `rejected ${JSON.stringify(reason) ?? ''}`;
    }
  }
}
