/*
 * Builds one button per entry of a table of actions and shows on the page how the last one ended.
 * A tap looks the action up by its label, awaits whatever it returns and writes the outcome into
 * the result line as JSON. The language is applied once, when the page starts.
 */
import { Component, type OnInit, inject } from '@angular/core';
import { IonButton, IonContent, IonHeader, IonTitle, IonToolbar } from '@ionic/angular';
import { LoadingService } from '../../biz/providers/loading.service';
import { ToastService as HostToastService } from '../../biz/providers/toast.service';
import { AlertService } from '../../consumer/services/alert.service';
import { ToastService } from '../../consumer/services/toast.service';
import { type LanguageCode, Languages } from '../../languages/languages';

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
  language: LanguageCode = 'en';

  protected result = 'none';

  private readonly languages = inject(Languages);
  private readonly alert = inject(AlertService);
  private readonly toast = inject(ToastService);
  private readonly hostToast = inject(HostToastService);
  private readonly loader = inject(LoadingService);

  /**
   * The keys are button labels, track values and the names that run looks up. The arrow functions
   * put each call off until its button is tapped.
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
    Toast: () => this.toast.show({ message: 'WAITING_FOR_APPROVAL', showCloseButton: true }, true),
    'Host toast': () => this.hostToast.show({ message: 'YES', duration: 0 }),
    Loader: () => this.loader.showLoading('Creating <b>your kitchen</b>', true),
  };
  /**
   * Has to stay below actions, since fields are initialised in the order they are written.
   */
  protected readonly names = Object.keys(this.actions);

  async ngOnInit() {
    // Read here and not in the constructor, so that a language set on the new instance still
    // counts.
    await this.languages.use(this.language);
  }

  protected async run(name: string): Promise<void> {
    // Stays on the page for as long as the dialog's promise is open.
    this.result = 'waiting';
    try {
      // JSON keeps types apart: the text OK shows with quotes, true without. For undefined,
      // stringify itself gives undefined, so an action without an answer shows just "resolved".
      this.result = `resolved ${JSON.stringify(await this.actions[name]()) ?? ''}`;
    } catch (reason) {
      this.result = `rejected ${JSON.stringify(reason) ?? ''}`;
    }
  }
}
