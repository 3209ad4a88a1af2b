import { TestBed } from '@angular/core/testing';
import { type DocumentQuery, DocumentStore } from '../../../platform/document-store/document-store';
import { SharedService } from '../state/shared.service';
import { UserService } from '../state/user.service';
import { DeliveredMarks } from './delivered-marks';

it('follows the conversations of whoever is signed in, until it is ended', async () => {
  /** The accounts whose conversations are followed now. */
  const followed: unknown[] = [];
  const listen = ({ where }: DocumentQuery) => {
    const [[, , account]] = where!;
    followed.push(account);
    return () => followed.splice(followed.indexOf(account), 1);
  };
  TestBed.configureTestingModule({
    providers: [{ provide: DocumentStore, useValue: { signIn: async () => undefined, listen } }],
  });
  const user = TestBed.inject(UserService).get();
  const signIn = () => TestBed.inject(SharedService).$PageActions.next({ action: 'CUSTOMER_LOGGED_IN' });

  user.id = 5;
  const end = TestBed.inject(DeliveredMarks).markReceivedAsDelivered();
  await vi.waitFor(() => expect(followed).toEqual(['5']));
  user.id = 1001;
  signIn();
  await vi.waitFor(() => expect(followed).toEqual(['1001']));

  end();
  signIn();
  await new Promise((resolve) => setTimeout(resolve));
  expect(followed).toEqual([]);
});
