/*
 * Fills in the payout form through the DOM, once for a bank account and once for a cheque, and
 * checks the request that comes out. Each round submits with one more field filled, so the page
 * has to complain about the next empty field and send nothing. When no field is empty, the last
 * submit has to make exactly one request. The mocks are shared by both cases and cleared before
 * each.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { of } from 'rxjs';
import { PayoutEmails } from '../../../consumer/services/account/payout-emails';
import { GoogleAnalyticsService } from '../../../consumer/services/device/google-analytics.service';
import { AlertService } from '../../../consumer/services/dialogs/alert.service';
import { HostBilling } from '../../../consumer/services/kitchens/host-billing';
import { Modals } from '../../../navigation/modals';
import '../../../theme/icons';
import { BusinessService } from '../../providers/business.service';
import { HostToastService } from '../../providers/host-toast.service';
import { PayoutRequestPage } from './payout-request.page';

/**
 * Answers ok at once, so a submit with all fields filled ends without an error message.
 */
const requestPayout = vi.fn((_request: object) => of({ status: 'ok', data: {} }));
const say = vi.fn();

beforeEach(() => {
  // Forgets the calls of the case before, which would otherwise count towards the single request
  // expected here. The implementation of requestPayout stays.
  vi.clearAllMocks();
  const provide = (token: unknown, useValue: object) => ({ provide: token, useValue });
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService(),
      provide(BusinessService, { get: () => ({ businessCurrency: 'EUR' }) }),
      provide(HostBilling, { requestPayout }),
      provide(HostToastService, { say }),
      provide(PayoutEmails, { defaultEmail: 'omar@example.com' }),
      provide(GoogleAnalyticsService, { trackView: () => undefined }),
      provide(AlertService, { tell: async () => undefined }),
      provide(Modals, {}),
    ],
  });
});

/**
 * Maps each field to the message about it when empty. The order is that of TYPED_FIELDS, because
 * the page complains about the first empty field it finds.
 */
const BANK = {
  account_number: 'PAYOUT_ERRO_ACCOUNT_NUMBER',
  account_holder_name: 'PAYOUT_ERRO_HOLDER_NAME',
  bank_address: 'PAYOUT_ERRO_BANK_ADDRESS',
  routing_number: 'PAYOUT_ERRO_ABA_ROUTING_NUMBER',
};

it.each([
  {
    payoutType: 'bank_account',
    fields: BANK,
    metaData:
      '{"currency":"EUR","account_holder_name":"account_holder_name","account_holder_type":"individual",' +
      '"account_number":"account_number","account_type":"checking","routing_number":"routing_number",' +
      '"bank_address":"bank_address"}',
  },
  {
    payoutType: 'cheque',
    fields: { beneficiary_name: 'PAYOUT_ERRO_BENEFICIARY_NAME' },
    metaData: '{"beneficiary_name":"beneficiary_name"}',
  },
] as const)('asks for all that a $payoutType needs, and sends it', ({ payoutType, fields, metaData }) => {
  const fixture = TestBed.createComponent(PayoutRequestPage);
  const element: HTMLElement = fixture.nativeElement;
  fixture.componentInstance.payoutOrInvoice = 123.456;
  // Brackets reach the protected field. The type is set before the first detectChanges, so the
  // form is drawn for it from the start.
  fixture.componentInstance['payoutData'].payoutType = payoutType;
  fixture.detectChanges();
  // For a bank account the second radio button is the individual holder, which is why metaData
  // says individual and not the preset corporation. The account type is left at checking. A cheque
  // has no radio buttons, hence the question mark.
  element.querySelectorAll<HTMLElement>('[role=radio]')[1]?.click();

  const send = () => element.querySelector('form')!.dispatchEvent(new Event('submit'));
  for (const [name, message] of Object.entries(fields)) {
    // Submits while this field is still empty: its message has to come, and no request.
    send();
    expect(say).toHaveBeenLastCalledWith(message);
    expect(requestPayout).not.toHaveBeenCalled();
    // Finds the field only if the page has marked it as invalid, so the refusal itself is tested
    // along with the message.
    const field = element.querySelector<HTMLInputElement>(`[name=${name}][aria-invalid]`)!;
    // Each field gets its own name as text, so a value under the wrong key would show in metaData.
    field.value = name;
    field.dispatchEvent(new Event('input'));
  }
  send();
  // The amount goes out unrounded, as 123.456. metaData is compared as a string, so the order of
  // its keys counts too.
  expect(requestPayout).toHaveBeenCalledExactlyOnceWith({
    payoutType,
    amount: 123.456,
    metaData,
    is_default: false,
    status: 'pending',
  });
});
