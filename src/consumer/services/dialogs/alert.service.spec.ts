import { TestBed } from '@angular/core/testing';
import { TranslateService, provideTranslateService } from '@ngx-translate/core';
import { Overlays } from '../../../navigation/overlays';
import { Dialogs } from '../../../platform/dialogs';
import { Profile } from '../../../platform/profile';
import { AlertService } from './alert.service';

const dialogs = { alert: vi.fn(), confirm: vi.fn() };
const overlays = { alert: vi.fn(), confirm: vi.fn() };

function alertsOn(where: 'phone' | 'mobile web'): AlertService {
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService({ lang: 'en' }),
      { provide: Dialogs, useValue: dialogs },
      { provide: Overlays, useValue: overlays },
      { provide: Profile, useValue: { isMobileWeb: where === 'mobile web' } },
    ],
  });
  const texts = {
    KITCHNEST: 'Kitchnest',
    OK: 'Ok',
    CANCEL_BUTTON: 'Cancel',
    CONTINUE: 'Continue',
    DELETE: 'Delete it',
  };
  TestBed.inject(TranslateService).setTranslation('en', texts);
  return TestBed.inject(AlertService);
}

describe('AlertService', () => {
  beforeEach(() => vi.resetAllMocks());

  it('asks with the dialogs of the phone', async () => {
    const alerts = alertsOn('phone');
    dialogs.confirm.mockResolvedValueOnce(true).mockResolvedValueOnce(false);

    await expect(alerts.confirmAlert('DELETE')).resolves.toBeUndefined();
    await expect(alerts.confirmAlert('DELETE')).rejects.toBeUndefined();
    expect(dialogs.confirm).toHaveBeenCalledWith('Delete it', 'Kitchnest', ['Cancel', 'Continue']);
    expect(overlays.confirm).not.toHaveBeenCalled();
  });

  it('asks with its own dialogs on the mobile web', async () => {
    const alerts = alertsOn('mobile web');
    overlays.confirm.mockResolvedValueOnce(true).mockResolvedValueOnce(false);

    await expect(alerts.confirmAlert('DELETE')).resolves.toBe('okay clicked');
    await expect(alerts.confirmAlert('DELETE')).rejects.toBe('alert box cancel clicked');
    expect(dialogs.confirm).not.toHaveBeenCalled();
  });

  it.each([
    { what: 'a key', message: 'DELETE', isTranslated: false, shown: ['Delete it', 'Kitchnest', 'Ok'] },
    {
      what: 'a code without a text',
      message: 'order_gone',
      isTranslated: false,
      shown: ['order_gone', 'Kitchnest', 'Ok'],
    },
    { what: 'a finished text', message: 'DELETE', isTranslated: true, shown: ['DELETE', 'KITCHNEST', 'Ok'] },
    { what: 'nothing', message: '', isTranslated: false, shown: ['', 'Kitchnest', 'Ok'] },
  ])('shows $what', async ({ message, isTranslated, shown }) => {
    await alertsOn('phone').show(message, isTranslated);
    expect(dialogs.alert).toHaveBeenCalledWith(...shown);
  });

  it('hands back a reply, also an empty one', async () => {
    const alerts = alertsOn('phone');
    overlays.alert.mockResolvedValueOnce({ role: 'accept', data: { values: { reply: '' } } });
    await expect(alerts.instructionReply()).resolves.toEqual({ reply: '' });
    overlays.alert.mockResolvedValueOnce({ role: 'backdrop' });
    await expect(alerts.instructionReply()).rejects.toBeUndefined();
  });
});
