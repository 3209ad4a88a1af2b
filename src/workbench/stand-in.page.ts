/*
 * Takes the place of a page by showing its name and its parameters as JSON, and closes with
 * whatever value is typed in. The name and the parameters are public fields with empty defaults,
 * to be filled from outside. The typed text is read as JSON, so the opener can be given an object,
 * a number or nothing at all.
 */
import { Component } from '@angular/core';
import { IonButton, IonButtons, IonContent, IonHeader, IonInput, IonTitle, IonToolbar } from '@ionic/angular';
import { BackButton } from '../navigation/back-button';
import { closePage } from '../navigation/close-page';
import type { PageParams } from '../navigation/pages';

/** Shown in sandbox builds for a page that does not exist yet: what it was given, and a value to close it with. */
@Component({
  selector: 'app-stand-in-page',
  imports: [BackButton, IonButton, IonButtons, IonContent, IonHeader, IonInput, IonTitle, IonToolbar],
  template: `
    <ion-header>
      <ion-toolbar>
        <ion-buttons slot="start"><app-back-button /></ion-buttons>
        <ion-title>{{ name }}</ion-title>
      </ion-toolbar>
    </ion-header>
    <ion-content class="ion-padding">
      <pre dir="ltr">{{ shownParams }}</pre>
      <ion-input #value class="boxed" label="Value (JSON)" labelPlacement="floating" />
      <ion-button (click)="close(value.value)">Close</ion-button>
    </ion-content>
  `,
})
export class StandInPage {
  name = '';
  params: PageParams = {};

  private readonly leave = closePage<unknown>();

  protected get shownParams(): string {
    // Parameters may hold objects that refer back to themselves, on which JSON.stringify would
    // throw. The set is made anew for each reading; a kept one would turn everything into '…' the
    // second time.
    const seen = new Set<unknown>();
    return JSON.stringify(
      this.params,
      (_key, value) => {
        // Plain values are let through before the check, so the same number or text may appear
        // many times.
        if (typeof value !== 'object' || value === null) return value;
        // Any second meeting with an object is cut short, not only a circle: `{ a: r, b: r }`
        // shows `r` in full under `a` and '…' under `b`.
        if (seen.has(value)) return '…';
        seen.add(value);
        return value;
      },
      2,
    );
  }

  protected close(text: unknown): void {
    // An empty field closes with undefined. Otherwise `0` gives the number 0, while a text needs
    // its quotes, as in `"abc"`. Invalid JSON throws before `leave` is called, so the page stays
    // open.
    void this.leave(text ? JSON.parse(String(text)) : undefined);
  }
}
