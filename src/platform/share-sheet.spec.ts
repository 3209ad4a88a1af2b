import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { Overlays } from '../navigation/overlays';
import { Profile } from './profile';
import { ShareSheet } from './share-sheet';

it('shares a text alone when there is no address', async () => {
  const share = vi.fn(async () => undefined);
  vi.stubGlobal('navigator', { share });
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService(),
      { provide: Overlays, useValue: {} },
      { provide: Profile, useValue: { kind: 'web' } },
    ],
  });
  await TestBed.inject(ShareSheet).open({ text: 'Table for two', subject: 'Order', url: '' });
  vi.unstubAllGlobals();
  expect(share).toHaveBeenCalledWith({ title: 'Order', text: 'Table for two' });
});
