/** What differs between builds: addresses, keys and client credentials. */
export interface BuildSettings {
  /** Base address of the backend in production. */
  productionUrl: string;
  /** Base address of the backend in development. */
  developmentUrl: string;
  clientId: string;
  clientSecret: string;
}

const origin = location.origin;

/** The sandbox's values. A production build takes those of settings.production.ts instead. */
export const settings: BuildSettings = {
  productionUrl: `${origin}/v2`,
  developmentUrl: `${origin}/v1`,
  clientId: '1001',
  clientSecret: 'sandbox-key',
};
