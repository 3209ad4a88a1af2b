import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { Overlays } from '../navigation/overlays';
import { NavigationApps } from './navigation-apps';
import { Profile } from './profile';

it('opens the app within the tap, not when the sheet has closed', () => {
  const open = vi.spyOn(window, 'open').mockReturnValue(null);
  const actionSheet = vi.fn<Overlays['actionSheet']>(() => new Promise(() => undefined));
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService(),
      { provide: Overlays, useValue: { actionSheet } },
      { provide: Profile, useValue: { isIos: true } },
    ],
  });
  void TestBed.inject(NavigationApps).navigate([1, 2], [3, 4], "Omar's Kitchen");
  for (const button of actionSheet.mock.calls[0][0].buttons) if (typeof button === 'object') button.handler?.();
  expect(open.mock.calls.map(([address]) => address)).toEqual([
    'https://maps.apple.com/?dirflg=d&saddr=1,2&daddr=3,4',
    'https://www.google.com/maps/dir/?api=1&travelmode=driving&origin=1,2&destination=3,4',
    'https://waze.com/ul?navigate=yes&ll=3,4',
  ]);
  open.mockRestore();
});
