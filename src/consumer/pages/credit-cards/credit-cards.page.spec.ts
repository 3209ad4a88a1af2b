/*
 * Runs showOptions of the credit cards page with stubbed services and checks what each answer of
 * the action sheet leads to.
 */
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { Modals } from '../../../navigation/modals';
import { NavStack } from '../../../navigation/nav-stack';
import { Overlays } from '../../../navigation/overlays';
import type { IPaymentCard } from '../../interfaces/payment-card';
import { CardActions } from '../../services/account/card-actions';
import { AlertService } from '../../services/dialogs/alert.service';
import { CreditCardsPage } from './credit-cards.page';

it('opens or deletes the card whose options are shown, or does nothing', async () => {
  const actionSheet = vi.fn();
  const push = vi.fn();
  // "CANCELLED" is not "OK", so the page does not copy its cards again after the delete.
  const cardActions = { cards: [], delete: vi.fn().mockResolvedValue('CANCELLED') };
  TestBed.configureTestingModule({
    providers: [
      provideTranslateService(),
      { provide: Modals, useValue: {} },
      { provide: AlertService, useValue: {} },
      { provide: NavStack, useValue: { push } },
      { provide: Overlays, useValue: { actionSheet } },
      { provide: CardActions, useValue: cardActions },
    ],
  });
  // The empty template and imports leave just the class under test, so no child component needs
  // providers.
  TestBed.overrideComponent(CreditCardsPage, { set: { template: '', imports: [] } });
  const page = TestBed.createComponent(CreditCardsPage).componentInstance;
  const card = { id: 7 } as IPaymentCard;
  // Each round queues one answer. The undefined round must add no call, which the "exactly once"
  // checks below confirm for all three rounds together.
  for (const choice of ['EDIT', 'DELETE', undefined]) {
    actionSheet.mockResolvedValueOnce(choice);
    await page.showOptions(card);
  }
  expect(push).toHaveBeenCalledExactlyOnceWith('AddCardPage', { isEditing: true, card });
  // The second argument is the page's callback that marks the card; its identity does not matter
  // here.
  expect(cardActions.delete).toHaveBeenCalledExactlyOnceWith(card, expect.anything());
});
