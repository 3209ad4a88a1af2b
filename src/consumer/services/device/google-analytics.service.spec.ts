import { TestBed } from '@angular/core/testing';
import { Analytics } from '../../../platform/analytics';
import { Profile } from '../../../platform/profile';
import { GoogleAnalyticsService } from './google-analytics.service';

it.each([
  { isMobileWeb: false, reported: ['More', 'Offer Details', '1001'] },
  { isMobileWeb: true, reported: ['More'] },
])('reports $reported, and no failure, when isMobileWeb is $isMobileWeb', async ({ isMobileWeb, reported }) => {
  const names: string[] = [];
  const fail = (name: string) => {
    names.push(name);
    return Promise.reject(new Error('no analytics'));
  };
  TestBed.configureTestingModule({
    providers: [
      { provide: Profile, useValue: { isMobileWeb } },
      { provide: Analytics, useValue: { setCurrentScreen: fail, logEvent: fail, setUserId: fail } },
    ],
  });
  const ga = TestBed.inject(GoogleAnalyticsService);
  ga.trackView('More');
  ga.trackEvent('Offer Details', 'Grab Deal Clicked');
  ga.setUserId('1001');
  // A rejection that nobody catches fails the run.
  await Promise.resolve();
  expect(names).toEqual(reported);
});
