import { Injectable, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import type { IBusiness, IKitchenChanges, INewKitchen } from '../../consumer/interfaces/business';
import { HostSession } from '../../consumer/services/account/host-session';
import type { Reply } from '../../consumer/services/backend/backend-client';
import { HostKitchens } from '../../consumer/services/kitchens/host-kitchens';
import { BusinessManagerService } from '../../consumer/services/state/business-manager.service';

/** Why a kitchen was not saved, for the user: a key, or a code of the server. */
export class SaveFailure extends Error {}

/**
 * Saves a kitchen and gives it back as the server holds it. Rejects with a `SaveFailure`; the next attempt takes up where
 * the last one ended, so that no kitchen is made twice. One for each wizard.
 */
@Injectable()
export class KitchenSaving {
  private readonly hostKitchens = inject(HostKitchens);
  private readonly host = inject(HostSession);
  private readonly srvBizManager = inject(BusinessManagerService);
  private newId?: number;
  /** The kitchens before a request that was never answered: it may have made one all the same. */
  private idsBefore?: number[];

  /** The new kitchen becomes the active one. */
  async create(kitchen: INewKitchen): Promise<IBusiness> {
    if (this.idsBefore) this.newId = await orFail(this.findSince(this.idsBefore));
    this.idsBefore = undefined;
    this.newId ??= await this.make(kitchen);
    return orFail(this.enter(this.newId));
  }

  async update(id: number, changes: IKitchenChanges): Promise<IBusiness> {
    await this.send(this.hostKitchens.updateKitchen(id, changes));
    return orFail(this.load(id));
  }

  private async make(kitchen: INewKitchen): Promise<number> {
    this.idsBefore = this.srvBizManager.getAllIds();
    try {
      const { id } = await this.send(this.hostKitchens.create(kitchen));
      this.idsBefore = undefined;
      return id;
    } catch (failure) {
      if (failure instanceof Refusal) this.idsBefore = undefined;
      // The host may leave now, and must not be sent back here to make a kitchen that is there.
      else void this.host.initBiz().catch(() => undefined);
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
    const reply = await orFail(firstValueFrom(request));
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
