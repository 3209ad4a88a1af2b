import { Injectable, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { parseJson } from '../../../base/texts';
import type { IHouseRule } from '../../interfaces/house-rule';
import type { IPlace } from '../../interfaces/place';
import { GullwingApiService } from '../../services/backend/gullwing-api.service';

const VERIFIED_ID = 0;

/** The kitchen of the menu, which may want to know who its guests are. */
@Injectable()
export class HouseRules {
  kitchen!: IPlace;
  /** Guests need a verified ID. */
  isGovernmentIDReq = false;

  private readonly srvGW = inject(GullwingApiService);
  private request?: Promise<void>;

  open(kitchen: IPlace): void {
    this.kitchen = kitchen;
    this.parseRules();
  }

  /** Fetches the kitchen if it had not arrived when the page opened. Rejects if it cannot be had. */
  async load(): Promise<void> {
    // A record made from the menu knows no rules.
    if (this.kitchen.customerId !== -1) return;
    this.request ??= this.fetchKitchen().finally(() => (this.request = undefined));
    await this.request;
  }

  private async fetchKitchen(): Promise<void> {
    const reply = await firstValueFrom(this.srvGW.getBusinessByKey(this.kitchen.key));
    if (reply.status !== 'ok') throw new Error(reply.data.code);
    this.open(reply.data);
  }

  private parseRules(): void {
    const rules = parseJson<IHouseRule[]>(this.kitchen.businessRules) ?? [];
    this.kitchen.parseBusinessRules = rules;
    this.isGovernmentIDReq = rules.find(({ id }) => id === VERIFIED_ID)?.value ?? false;
  }
}
