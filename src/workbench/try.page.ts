/*
 * Offers the moves between pages as buttons: pushing, opening a modal, closing with an answer and
 * removing the page beneath. Pushed pages and modals are by default this same page again, so they
 * can be stacked without end. The record is handed along from page to page, while the visits, the
 * step and the last answer belong to one instance.
 */
import { JsonPipe } from '@angular/common';
import { Component, inject } from '@angular/core';
import { IonButton, IonButtons, IonContent, IonHeader, IonTitle, IonToolbar } from '@ionic/angular';
import { BackButton } from '../navigation/back-button';
import { closePage } from '../navigation/close-page';
import { Modals } from '../navigation/modals';
import { NavStack } from '../navigation/nav-stack';
import { onBackKey } from '../navigation/on-back-key';
import type { PageAnswer, PageParams } from '../navigation/pages';
import { RootNav } from '../navigation/root-nav';

/**
 * The buttons pass on the object itself and count by changing it in place. Replacing it with a new
 * object in one page would cut the link to the others.
 */
interface SharedRecord {
  count: number;
}

/** Does one of each thing that pages do with each other. For trying out the navigation, in sandbox builds only. */
@Component({
  selector: 'app-try-page',
  imports: [BackButton, IonButton, IonButtons, IonContent, IonHeader, IonTitle, IonToolbar, JsonPipe],
  template: `
    <ion-header>
      <ion-toolbar>
        <ion-buttons slot="start"><app-back-button /></ion-buttons>
        <ion-title>{{ title }}</ion-title>
      </ion-toolbar>
    </ion-header>
    <ion-content class="ion-padding">
      <p>Visits: {{ visits }}</p>
      <p>Count: {{ record.count }}</p>
      <p>Answer: {{ answer === undefined ? 'none' : (answer | json) }}</p>
      <p>Step: {{ step }}</p>
      <ion-button (click)="record.count = record.count + 1">Count</ion-button>
      <ion-button (click)="step = step + 1">Next step</ion-button>
      <ion-button (click)="stack.push('TryPage', { title: 'Next', record })">Push</ion-button>
      <ion-button (click)="root.stack.push('TryPage', { title: 'Over all', record })">Push over all</ion-button>
      <ion-button (click)="openModal()">Open modal</ion-button>
      <ion-button (click)="close(record.count)">Close with the count</ion-button>
      <ion-button (click)="stack.removeBeneath('TryPage')">Remove the page beneath</ion-button>
    </ion-content>
  `,
})
export class TryPage {
  title = 'First';
  record: SharedRecord = { count: 1 };
  /** Another page for the modal, to see what that one hands back. */
  modal = 'TryPage';
  /**
   * Left undefined, the modal gets a title and this page's record; an empty object counts as given
   * and is passed on as it is.
   */
  modalParams?: PageParams;

  protected visits = 0;
  protected step = 1;
  protected answer?: unknown;
  /**
   * Typed by the answer of TryPage, so the compiler checks that the count is something the page
   * may close with.
   */
  protected readonly close = closePage<PageAnswer<'TryPage'>>();
  protected readonly stack = inject(NavStack);
  protected readonly root = inject(RootNav);
  private readonly modals = inject(Modals);

  constructor() {
    // The arrow function keeps `this`, and reads the step when the key is pressed and not when it
    // is registered.
    onBackKey(() => this.stepBack());
  }

  /**
   * Counts how often the page is entered and not how often it is made, so coming back from a
   * pushed page can raise it.
   */
  ionViewWillEnter() {
    this.visits++;
  }

  protected async openModal() {
    // Waits until the modal hands something back; a modal closed without a value leaves undefined,
    // which the template shows as 'none'. The cast allows `modal` to name another page, whose
    // answer is then not checked by type.
    this.answer = await this.modals.open(
      this.modal as 'TryPage',
      this.modalParams ?? { title: 'Modal', record: this.record },
    );
  }

  /**
   * Tells by its return value whether it used the key. From step 3, two calls return true and lead
   * to step 1; the third returns false and changes nothing, so the step never falls below 1 here.
   */
  private stepBack(): boolean {
    if (this.step === 1) return false;
    this.step--;
    return true;
  }
}
