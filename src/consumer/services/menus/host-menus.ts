import { Injectable, inject } from '@angular/core';
import { fromServer } from '../../../base/dates';
import type { IPaged } from '../../interfaces/api-response';
import type { IMenuGuest } from '../../interfaces/guest';
import type {
  ICustomOrder,
  IHostMenuDetail,
  IHostOffer,
  IMenuUpdate,
  INewMenu,
  IOfferMedia,
  IPhotoItem,
} from '../../interfaces/offer';
import { type Reply, answerTo, path } from '../backend/backend-client';
import { HostApi } from '../backend/host-api';
import { changedMenuBody, customOrderBody, newMenuBody } from './menu-bodies';

/** A menu for today's list. */
export interface ITodaysMenu {
  id: number;
  /** The hour before which customers order. */
  time: string;
  deliveryStartsAfter: string;
}

export type SavedMenu = Reply<{ item?: { offer: IHostOffer } }>;

/** The menus of the host's active kitchen. A request goes out when a caller subscribes. */
@Injectable({ providedIn: 'root' })
export class HostMenus {
  private readonly srvBizApi = inject(HostApi);

  /** What is served today, the last posted first, with the counts of today. */
  getTodays(): Reply<{ item: IHostOffer[] }> {
    return this.srvBizApi.get('business/offers/GetTodayMenu');
  }

  /** What is not served today. With "active", every menu that isn't suspended. */
  getAll(
    pageNumber: number,
    pageSize: number,
    offerType?: 'active',
  ): Reply<IPaged<IHostOffer> & { totalRecords: number }> {
    return this.srvBizApi.get('business/offers', { pageNumber, pageSize, ...(offerType && { offerType }) });
  }

  get(id: number): Reply<{ item?: IHostMenuDetail }> {
    return this.srvBizApi.get(path`business/offers/${id}`);
  }

  /** The menu as another phone of the host may have changed it; as it is given if that can't be learnt. */
  async latest(menu: IHostOffer): Promise<IHostOffer> {
    return (await this.read(menu)) ?? menu;
  }

  /** The menu as the server has it; nothing if that can't be learnt. */
  async read(menu: IHostOffer): Promise<IHostOffer | undefined> {
    const reply = await answerTo(this.get(menu.id));
    if (reply?.status !== 'ok' || !reply.data.item) return undefined;
    const { offer, offerCategories } = reply.data.item;
    const categories = offerCategories?.map(({ categoryId }) => categoryId) ?? menu.categories;
    return { ...menu, ...offer, categories };
  }

  /** For the dish wizard. Puts the menu on today's list. */
  addDish(menu: INewMenu): SavedMenu {
    return this.srvBizApi.post('business/offers/v2', newMenuBody(menu));
  }

  /** For the dish wizard. */
  updateDish(menu: IMenuUpdate): SavedMenu {
    return this.srvBizApi.put(path`business/offers/v2/${menu.id}`, changedMenuBody(menu));
  }

  /** For the full editor. */
  addMenu(menu: INewMenu): SavedMenu {
    return this.srvBizApi.post('business/offers', newMenuBody(menu));
  }

  /** For the full editor. */
  updateMenu(menu: IMenuUpdate): SavedMenu {
    return this.srvBizApi.put(path`business/offers/${menu.id}`, changedMenuBody(menu));
  }

  /** Serves a menu again today. */
  repostMenu(menu: IMenuUpdate): SavedMenu {
    return this.srvBizApi.put(path`business/offers/${menu.id}`, menu);
  }

  delete(id: number): Reply {
    return this.srvBizApi.delete(path`business/offers/${id}`);
  }

  /** Puts menus on today's list, at their usual hours. */
  addToTodays(offers: ITodaysMenu[]): Reply {
    return this.srvBizApi.post('business/offers/SuspendOrActivate', { offers, action: 'activate' });
  }

  removeFromTodays(offers: ITodaysMenu[]): Reply {
    return this.srvBizApi.post('business/offers/SuspendOrActivate', { offers, action: 'suspend' });
  }

  /** Customers see no suspended menu. */
  setActive(id: number, isActive: boolean): Reply {
    return this.srvBizApi.post(path`business/offers/${id}/SuspendOrActivate`, { isActive });
  }

  /** The first one is the main photo. */
  getPhotos(id: number): Reply<(IOfferMedia & { id: number })[]> {
    return this.srvBizApi.get(path`business/offers-media/${id}/media`);
  }

  /** Replaces all photos of the menu. */
  setPhotos(id: number, media: (IOfferMedia | IPhotoItem)[]): Reply {
    return this.srvBizApi.put(path`business/offers/media/${id}`, { media });
  }

  /** The guests whose orders of the last serving were confirmed. */
  getGuests(id: number): Reply<{ offer: Pick<IHostOffer, 'title' | 'startDate'>; customers: IMenuGuest[] }> {
    return this.srvBizApi.get(path`business/offers/offer-confirmed-customers/${id}`);
  }

  addCustomOrder(order: ICustomOrder): Reply<IHostOffer> {
    return this.srvBizApi.post('business/offers/custom', customOrderBody(order));
  }

  /** A menu whose serving is still to start counts as one of today's. */
  setTodaysMenuProp(menu: Pick<IHostOffer, 'initDate' | 'isTodayMenuItem'>): void {
    menu.isTodayMenuItem = fromServer(menu.initDate).isAfter(new Date());
  }
}
