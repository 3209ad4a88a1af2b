import { Component } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';

/** Uncalled: holds the place of a page about the progress of an order. */
@Component({
  selector: 'page-order-status',
  imports: [IonContent],
  template: `
    <ion-content />
    <footer class="page-foot"><button type="button" class="button plain wide">Footer</button></footer>
  `,
})
export class OrderStatusPage {}
