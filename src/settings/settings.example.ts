import { appId } from '../../capacitor.config';
import type { BuildSettings } from './build-settings';

/** Copy to settings.production.ts and fill in the real values. That file is never committed. */
export const settings: BuildSettings = {
  isProduction: true,
  productionUrl: 'https://api.example.com/v2',
  developmentUrl: 'https://dev-api.example.com/v1',
  clientId: '',
  clientSecret: '',
  bucketUrl: (bucket) => `https://${bucket}.s3.amazonaws.com`,
  mediaStoreUrl: 'https://media.example.com',
  webSiteUrl: 'https://www.example.com',
  googleMapsUrl: 'https://maps.googleapis.com',
  googleApiKey: '',
  yelpUrl: 'https://api.yelp.com',
  yelpApiKey: '',
  imageLabels: { region: 'us-east-1', identityPoolId: '' },
  errorReportsDsn: '',
  facebook: { appId: '', clientToken: '' },
  firebase: { apiKey: '', authDomain: '', projectId: '', messagingSenderId: '', appId: '' },
  branch: { key: '', linkHost: '' },
  androidPackage: appId,
  appStoreId: '',
  sampleReservation: { orderId: 0, businessKey: '' },
};
