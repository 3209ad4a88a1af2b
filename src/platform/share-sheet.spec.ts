import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { Overlays } from '../navigation/overlays';
import { Profile } from './profile';

const downloadFile = vi.fn();
const share = vi.fn(async () => undefined);
vi.doMock('@capacitor/share', () => ({ Share: { share } }));
vi.doMock('@capacitor/filesystem', () => ({
  Directory: { Cache: 'CACHE' },
  Filesystem: { downloadFile, getUri: async () => ({ uri: 'file:///shared.jpg' }) },
}));

async function sheetOn(kind: Profile['kind']) {
  const { ShareSheet } = await import('./share-sheet');
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService(),
      { provide: Overlays, useValue: {} },
      { provide: Profile, useValue: { kind } },
    ],
  });
  return TestBed.inject(ShareSheet);
}

beforeEach(() => share.mockClear());
afterEach(() => vi.useRealTimers());

it('shares a text alone when there is no address', async () => {
  vi.stubGlobal('navigator', { share });
  const sheet = await sheetOn('web');
  await sheet.open({ text: 'Table for two', subject: 'Order', url: '' });
  vi.unstubAllGlobals();
  expect(share).toHaveBeenCalledWith({ title: 'Order', text: 'Table for two' });
});

it.each([
  ['with a picture that comes', () => Promise.resolve({}), ['file:///shared.jpg']],
  ['without one that cannot be had', () => Promise.reject(new Error('404')), undefined],
  ['without one that does not come in time', () => new Promise(() => undefined), undefined],
])('a phone shares %s', async (_, download, files) => {
  const sheet = await sheetOn('device');
  downloadFile.mockImplementation(download);
  vi.useFakeTimers();
  void sheet.open({ text: 'Try this', image: 'https://example.com/dish.jpg' });
  await vi.waitFor(() => {
    vi.advanceTimersByTime(1000);
    expect(share).toHaveBeenCalledWith(expect.objectContaining({ text: 'Try this', files }));
  });
});
