import { appId } from '../../capacitor.config';
import type { BuildSettings } from './build-settings';

const origin = location.origin;

/** The sandbox's values. A production build takes those of settings.production.ts instead. */
export const settings: BuildSettings = {
  isProduction: true,
  productionUrl: `${origin}/v2`,
  developmentUrl: `${origin}/v1`,
  clientId: '1001',
  clientSecret: 'sandbox-key',
  bucketUrl: (bucket) => `${origin}/bucket/${bucket}`,
  mediaStoreUrl: `${origin}/cdn`,
  webSiteUrl: `${origin}/site`,
  googleMapsUrl: origin,
  googleApiKey: 'sandbox-google-key'.padEnd(39, '0'),
  yelpUrl: origin,
  yelpApiKey: 'sandbox-yelp-key'.padEnd(128, '0'),
  imageLabels: { region: 'us-east-1', identityPoolId: 'us-east-1:00000000-0000-4000-8000-000000000000' },
  errorReportsDsn: '',
  facebook: { appId: '', clientToken: '' },
  firebase: { apiKey: '', authDomain: '', projectId: '', messagingSenderId: '', appId: '' },
  branch: { key: 'sandbox-branch-key', linkHost: 'kitchnest.example' },
  androidPackage: appId,
  appStoreId: '1000000001',
  sampleReservation: { orderId: 3003, businessKey: '00000000-0000-4000-8000-000000000101' },
};
