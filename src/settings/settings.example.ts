import type { BuildSettings } from './settings';

/** Copy to settings.production.ts and fill in the real values. That file is never committed. */
export const settings: BuildSettings = {
  productionUrl: 'https://api.example.com/v2',
  developmentUrl: 'https://dev-api.example.com/v1',
  clientId: '',
  clientSecret: '',
};
