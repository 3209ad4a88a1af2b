import { Injectable, inject } from '@angular/core';
import { BusinessService } from '../../biz/providers/business.service';
import type { IBusiness, INewKitchen } from '../../consumer/interfaces/business';
import { HostSession } from '../../consumer/services/account/host-session';
import { type Reply, answerTo } from '../../consumer/services/backend/backend-client';
import { HostKitchens } from '../../consumer/services/kitchens/host-kitchens';
import { BusinessManagerService } from '../../consumer/services/state/business-manager.service';
import { type KitchenForm, changesOf, formOf } from './kitchen-form';

/** Why a kitchen was not saved, for the user: a key, or a code of the server. */
export class SaveFailure extends Error {}

/** The kitchen that is there, and the form that it holds: unknown once an update was sent, which may arrive late. */
interface Made {
  id: number;
  form?: string;
}

/** The kitchens before a request that was never answered: it may have made one all the same. */
interface Unanswered {
  idsBefore: number[];
  form: string;
}

/**
 * Saves a kitchen and gives it back as the server holds it. Rejects with a `SaveFailure`; the next attempt takes up where
 * the last one ended, so that no kitchen is made twice. One for each wizard.
 */
@Injectable()
export class KitchenSaving {
  private readonly hostKitchens = inject(HostKitchens);
  private readonly host = inject(HostSession);
  private readonly srvBiz = inject(BusinessService);
  private readonly srvBizManager = inject(BusinessManagerService);
  /** How far the last attempt to make a kitchen got. */
  private attempt?: Made | Unanswered;
  /** What the updates before said. Any may have arrived: what the host has changed back since then is a change, too. */
  private readonly sent: KitchenForm[] = [];

  /** The new kitchen becomes the active one. What the host has changed since a failed attempt follows as an update. */
  async create(kitchen: INewKitchen, form: KitchenForm): Promise<IBusiness> {
    const typed = JSON.stringify(form);
    const { id, form: held } = (await this.madeBefore()) ?? (await this.make(kitchen, typed));
    const made = await orFail(this.enter(id));
    if (held === typed) return made;
    this.attempt = { id };
    return this.update(made, form);
  }

  /** The kitchen as the server holds it: another phone of the host may have changed it. */
  async latest({ id }: IBusiness): Promise<IBusiness> {
    await this.host.hasKitchen();
    if ((await this.host.fetchBusinesses()) === 'OK') return this.srvBizManager.getById(id)!;
    void this.host.initBiz().catch(() => undefined); // the log-in may have run out
    throw new Error('The kitchens did not load');
  }

  /** Puts what the host has changed in the form of this kitchen on what the server holds by now. */
  async update(kitchen: IBusiness, form: KitchenForm): Promise<IBusiness> {
    const latest = await orFail(this.latest(kitchen));
    const changes = changesOf(latest, form, [formOf(kitchen), ...this.sent]);
    this.sent.push(structuredClone(form));
    await this.send(this.hostKitchens.updateKitchen(kitchen.id, changes));
    const { isCategoryUpdated, ...saved } = changes;
    await this.srvBiz.set({ ...saved, categories: isCategoryUpdated ? form.kitchenCats : latest.categories });
    await this.host.initBiz().catch(() => undefined);
    return this.srvBizManager.getById(kitchen.id)!;
  }

  private async madeBefore(): Promise<Made | undefined> {
    if (!this.attempt || 'id' in this.attempt) return this.attempt;
    const { idsBefore, form } = this.attempt;
    const id = await orFail(this.findSince(idsBefore));
    return (this.attempt = id ? { id, form } : undefined);
  }

  private async make(kitchen: INewKitchen, form: string): Promise<Made> {
    this.attempt = { idsBefore: this.srvBizManager.getAllIds(), form };
    try {
      const { id } = await this.send(this.hostKitchens.create(kitchen));
      return (this.attempt = { id, form });
    } catch (failure) {
      if (failure instanceof Refusal) this.attempt = undefined;
      throw failure;
    }
  }

  private async findSince(idsBefore: number[]): Promise<number | undefined> {
    await this.host.initBiz().catch(() => undefined);
    await this.host.hasKitchen(); // rejects if the server doesn't tell
    return this.srvBizManager.getAllIds().find((id) => !idsBefore.includes(id));
  }

  private async enter(id: number): Promise<IBusiness> {
    await this.host.setActiveKitchen(await this.load(id));
    return this.srvBizManager.getById(id)!;
  }

  private async load(id: number): Promise<IBusiness> {
    await this.host.initBiz();
    const kitchen = this.srvBizManager.getById(id);
    if (!kitchen) throw new Error('The server does not name the kitchen');
    return kitchen;
  }

  private async send<Data>(request: Reply<Data>): Promise<Data> {
    const reply = await answerTo(request);
    if (!reply) {
      // The server may have done it all the same, and the host may leave now: the app must know what holds.
      void this.host.initBiz().catch(() => undefined);
      throw new SaveFailure('GENERAL_ERROR');
    }
    if (reply.status === 'ok') return reply.data;
    const { code } = reply.data;
    throw new Refusal(code === 'email_exists' ? 'EMAIL_ALREADY_IN_USE' : code);
  }
}

class Refusal extends SaveFailure {}

function orFail<T>(step: Promise<T>): Promise<T> {
  return step.catch(() => {
    throw new SaveFailure('GENERAL_ERROR');
  });
}
