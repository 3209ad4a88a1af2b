import { Injectable } from '@angular/core';
import type { ICountry } from '../../interfaces/country';
import { COUNTRIES } from './countries';

/** Countries and their dial codes. Everyone gets the same rows: mark copies. */
@Injectable({ providedIn: 'root' })
export class CountriesService {
  get(): readonly ICountry[] {
    return COUNTRIES;
  }

  getByISOCode(code: string | null | undefined): ICountry | undefined {
    return COUNTRIES.find(({ i }) => i === code?.toLowerCase());
  }
}
