import { Component } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';

/** Uncalled: a strip of sample menus with their dining times. */
@Component({
  selector: 'offer-item-horizontal',
  host: { class: 'card-strip', tabindex: '0' },
  imports: [IonIcon, TranslatePipe],
  template: `
    @for (label of ['DINE_IN', 'DINE_IN_TIME', 'DINE_IN_TIME', 'DINE_IN_TIME']; track $index) {
      <article class="dish-card">
        <div class="picture"><img loading="lazy" src="assets/pictures/pie.webp" alt="" /></div>
        <p class="line"><span class="name one-line">American Pizza Lorem</span><span class="price">$22</span></p>
        <p class="times small soft">
          {{ label | translate }}: <b>13:00</b><ion-icon name="svg-ico-forward-01" flipRtl aria-hidden="true" /><b
            >15:00</b
          >
        </p>
      </article>
    }
  `,
  styles: `
    article {
      inline-size: 70%;
    }
    .dish-card .picture {
      block-size: 150px;
    }
    .times {
      display: flex;
      align-items: center;
      gap: 6px;
    }
    b {
      padding: 2px 8px;
      border-radius: var(--radius-full);
      background: var(--surface-sunken);
      font-weight: var(--weight-medium);
    }
  `,
})
export class OfferItemHorizontalComponent {}
