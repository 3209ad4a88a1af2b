/*
 * Taps the follow and open buttons of a real card and records what it reports. The card changes
 * `isSubscribed` on the very `place` object it was given, so the order of report and change
 * matters to the listener.
 */
import { type ComponentFixture, TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import type { IPlace } from '../../interfaces/place';
import { ListPlaceItemComponent } from './list-place-item.component';

describe('ListPlaceItemComponent', () => {
  let fixture: ComponentFixture<ListPlaceItemComponent>;
  let place: IPlace;
  let reports: string[];
  const tap = (selector: string) => fixture.nativeElement.querySelector(selector).click();

  beforeEach(() => {
    TestBed.configureTestingModule({ providers: [provideTranslateService()] });
    fixture = TestBed.createComponent(ListPlaceItemComponent);
    place = { name: 'Green Corner', isSubscribed: false } as IPlace;
    reports = [];
    fixture.componentRef.setInput('place', place);
    fixture.componentRef.setInput('_isLoading', undefined);
    // The state is turned into text at the moment of the report. Keeping the object instead would
    // show its final state in each entry.
    fixture.componentInstance.onAction.subscribe(({ action, place: { isSubscribed } }) =>
      reports.push(`${action} while ${isSubscribed ? 'followed' : 'not followed'}`),
    );
    fixture.detectChanges();
  });

  it('tells the page before it changes the follow state', () => {
    tap('.follow');
    expect(place.isSubscribed).toBe(true);
    tap('.follow');
    tap('.open');
    // The second tap undoes the first, so the kitchen is no longer followed when its details are
    // opened.
    expect(reports).toEqual([
      'SUBSCRIBE while not followed',
      'UNSUBSCRIBE while followed',
      'SHOW_DETAILS while not followed',
    ]);
  });

  it('takes no taps while the page is busy with the kitchen', () => {
    // The view is not redrawn before the taps, so the card itself has to refuse them.
    fixture.componentRef.setInput('_isLoading', true);
    tap('.follow');
    tap('.open');
    expect(reports).toEqual([]);
    expect(place.isSubscribed).toBe(false);
  });
});
