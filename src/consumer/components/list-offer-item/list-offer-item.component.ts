import { Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { CurrencyMakerPipe } from '../../pipes/currency-maker.pipe';
import { TimePipe } from '../../pipes/time.pipe';
import { OfferCard } from '../offer-card';
import { PhotoDirective } from '../photo/photo.directive';

/** Uncalled: the wide card of a menu: photo, title, price and when it is served. */
@Component({
  selector: 'list-offer-item',
  imports: [CurrencyMakerPipe, PhotoDirective, TimePipe, TranslatePipe],
  templateUrl: './list-offer-item.component.html',
})
export class ListOfferItemComponent extends OfferCard {}
