/*
 * Launches the app with a device whose mode can't be read, and checks that the error reaches the
 * caller, the user is told and no page opens.
 */
import { TestBed } from '@angular/core/testing';
import { AlertService } from '../consumer/services/dialogs/alert.service';
import { RootNav } from '../navigation/root-nav';
import { Device } from '../platform/device';
import { appConfig } from './app.config';
import { StartUp } from './start-up';

it('goes no further on a device that it cannot make out', async () => {
  const tell = vi.fn(async () => undefined);
  const setRoot = vi.fn();
  const mode = () => {
    throw new Error('No device');
  };
  TestBed.configureTestingModule({
    providers: [
      ...appConfig.providers,
      { provide: Device, useValue: { mode } },
      { provide: AlertService, useValue: { tell } },
      { provide: RootNav, useValue: { stack: { setRoot } } },
    ],
  });
  expect(() => TestBed.inject(StartUp).launch()).toThrow('No device');
  // The alert waits for the English dictionary, and `launch` has thrown by then, so the test polls
  // for it.
  await vi.waitFor(() => expect(tell).toHaveBeenCalledWith('APP_LAUNCH_ERROR_1'));
  expect(setRoot).not.toHaveBeenCalled();
});
