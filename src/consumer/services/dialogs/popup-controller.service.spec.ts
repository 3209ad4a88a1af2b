import { TestBed } from '@angular/core/testing';
import { ModalController } from '@ionic/angular/modal-controller';
import { PopupControllerService } from './popup-controller.service';

it('keeps showing one modal until it is closed', async () => {
  const create = vi.fn(async () => ({ present: vi.fn(), dismiss: vi.fn() }));
  TestBed.configureTestingModule({ providers: [{ provide: ModalController, useValue: { create } }] });
  const popups = TestBed.inject(PopupControllerService);

  const modal = await popups.present();
  expect(await popups.present()).toBe(modal);
  popups.close();
  expect(modal.dismiss).toHaveBeenCalled();
  expect(await popups.present()).not.toBe(modal);
});
