import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { ShareService } from '../dialogs/share.service';
import { Menus } from './menus';

it.each([
  [undefined, 0],
  ['', 0],
  ['{"note":"none"}', 0],
  ['{"variations":[]}', 0],
  ['{"variations":[{"price":12},{"price":"8.5"},{"price":10}]}', 8.5],
])('the lowest price in %s is %s', (metaData, price) => {
  TestBed.configureTestingModule({
    providers: [provideTranslateService(), { provide: ShareService, useValue: {} }],
  });
  const menus = TestBed.inject(Menus);
  expect(menus.getLowestVariationPrice(menus.parseMenuVariations({ metaData }))).toBe(price);
});
