import { Injectable, inject } from '@angular/core';
import { Modals } from '../../../navigation/modals';
import type { ICreatedMenu } from '../../interfaces/offer';
import type { PageTransition } from '../../../navigation/page-transitions';
import type { PageName, ParamsOf } from '../../../navigation/pages';
import { RootNav } from '../../../navigation/root-nav';

/** Pages that several parts of the app open. */
@Injectable({ providedIn: 'root' })
export class Openers {
  private readonly modals = inject(Modals);
  private readonly rootNav = inject(RootNav);

  /** Opens a page above the tabs. */
  navigateFromRoot<Name extends PageName>(
    page: Name,
    params?: ParamsOf<Name>,
    transition?: PageTransition,
  ): Promise<boolean> {
    return this.rootNav.open(page, params, transition);
  }

  /** undefined if the editor was closed without a new menu. */
  createMenu(): Promise<ICreatedMenu | undefined> {
    return this.modals.open('AddOffer', { skipSharing: true });
  }

  async openChatModal(id: string, openAsModel: boolean): Promise<void> {
    await this.modals.open('OpenChatPage', { id, openAsModel });
  }

  async openUpdateModal(): Promise<void> {
    await this.modals.open('NewUpdatePage');
  }

  /** The label of the chosen answer; undefined if the user leaves without one. */
  openSurveyModal(): Promise<string | undefined> {
    return this.modals.open('SurveyModalPage');
  }

  async openRateAKitchen(orderId: number): Promise<void> {
    await this.modals.open('RateAKitchenPage', { orderId });
  }
}
