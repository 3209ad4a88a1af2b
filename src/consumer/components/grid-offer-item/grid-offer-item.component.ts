import { Component } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { ClockTimePipe } from '../../pipes/clock-time.pipe';
import { CurrencyMakerPipe } from '../../pipes/currency-maker.pipe';
import { OfferCard } from '../offer-card';
import { PhotoDirective } from '../photo/photo.directive';

/** Uncalled: the tile of a menu, with the heart that puts it on the wish list. */
@Component({
  selector: 'grid-offer-item',
  imports: [ClockTimePipe, CurrencyMakerPipe, IonIcon, PhotoDirective, TranslatePipe],
  templateUrl: './grid-offer-item.component.html',
  styleUrl: './grid-offer-item.component.scss',
})
export class GridOfferItemComponent extends OfferCard {}
