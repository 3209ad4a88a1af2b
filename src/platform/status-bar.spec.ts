import { TestBed } from '@angular/core/testing';
import { Profile } from './profile';

const setStyle = vi.fn(async (_options: { style: string }) => undefined);

it('fits its text to the page on top, whatever floats above that', async () => {
  vi.doMock('@capacitor/status-bar', () => ({ StatusBar: { setStyle }, Style: { Dark: 'DARK', Light: 'LIGHT' } }));
  const { StatusBar } = await import('./status-bar');
  TestBed.configureTestingModule({ providers: [{ provide: Profile, useValue: { kind: 'device' } }] });
  TestBed.inject(StatusBar).followPages();

  const styleAfter = async (change: string, ...classes: string[]) => {
    document.elementsFromPoint = () =>
      classes.map((className) => Object.assign(document.createElement('div'), { className }));
    setStyle.mockClear();
    document.body.dispatchEvent(new CustomEvent(change));
    await vi.waitFor(() => expect(setStyle).toHaveBeenCalled());
    return setStyle.mock.lastCall?.[0].style;
  };
  // The plugin names the ground, not the text on it.
  expect(await styleAfter('ionViewDidEnter', 'ion-page dark-top')).toBe('DARK');
  expect(await styleAfter('ionModalDidPresent', 'ion-page', 'ion-page dark-top')).toBe('LIGHT');
  expect(await styleAfter('ionModalDidDismiss', 'backdrop', 'ion-page dark-top', 'ion-page')).toBe('DARK');
});
