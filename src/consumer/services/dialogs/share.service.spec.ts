import { TestBed } from '@angular/core/testing';
import { TranslateService, provideTranslateService } from '@ngx-translate/core';
import { Overlays } from '../../../navigation/overlays';
import { ShareSheet } from '../../../platform/share-sheet';
import { ShareService } from './share.service';

const sheet = { open: vi.fn(), canShareVia: vi.fn(), shareVia: vi.fn() };
const overlays = { toast: vi.fn() };
const LINK = 'https://example.com/m/1';

describe('ShareService', () => {
  let shares: ShareService;

  beforeEach(() => {
    vi.useFakeTimers();
    vi.resetAllMocks();
    sheet.open.mockResolvedValue(undefined);
    sheet.shareVia.mockResolvedValue(undefined);
    sheet.canShareVia.mockImplementation((app: string) => app !== 'instagram');
    TestBed.configureTestingModule({
      providers: [
        provideTranslateService({ lang: 'en' }),
        { provide: ShareSheet, useValue: sheet },
        { provide: Overlays, useValue: overlays },
      ],
    });
    const translate = TestBed.inject(TranslateService);
    translate.setTranslation('en', { CANNOT_SHARE_VIA_APPLICATION_MESSAGE: '{name} is missing' });
    shares = TestBed.inject(ShareService);
  });
  afterEach(() => vi.useRealTimers());

  it('drops every share until 300 ms after the last one', async () => {
    sheet.open.mockRejectedValueOnce('canceled');
    const told = vi.fn();
    shares.share('Try this', 'Kitchnest', '', LINK, told);
    shares.share('Second tap', '', '', LINK, told);
    await vi.advanceTimersByTimeAsync(299);
    shares.canShareVia('more', 'Too early', '', '', LINK);
    expect(told.mock.calls).toEqual([['ERROR']]);
    expect(sheet.open).toHaveBeenCalledTimes(1);

    await vi.advanceTimersByTimeAsync(1);
    shares.canShareVia('more', 'In time', '', 'dish.jpg', LINK);
    expect(sheet.open).toHaveBeenLastCalledWith({ text: 'In time\n', subject: '', image: '', url: LINK });
  });

  it.each([
    ['facebook', { text: 'Try this\n', image: 'dish.jpg', url: LINK }],
    ['twitter', { text: 'Try this', url: LINK }],
    ['whatsapp', { text: `Try this\n${LINK}` }],
    ['sms', { text: `Kitchnest\n${LINK}` }],
  ])('gives %s what it takes', (app, content) => {
    shares.canShareVia(app, 'Try this', 'Kitchnest', 'dish.jpg', LINK);
    expect(sheet.shareVia).toHaveBeenCalledWith(app, content);
  });

  it('names an app that cannot take the share, and stays ready', () => {
    shares.canShareVia('instagram', 'Try this', '', '', LINK);
    expect(overlays.toast).toHaveBeenCalledWith(expect.objectContaining({ message: 'Instagram is missing' }));
    expect(shares.isSharing).toBe(false);
  });
});
