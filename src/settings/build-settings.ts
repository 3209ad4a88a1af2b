/** What differs between builds: addresses, keys and client credentials. */
export interface BuildSettings {
  isProduction: boolean;
  /** Base address of the backend in production. */
  productionUrl: string;
  /** Base address of the backend in development. */
  developmentUrl: string;
  clientId: string;
  clientSecret: string;
  /** Where a photo bucket is reached directly. */
  bucketUrl: (bucket: string) => string;
  /** Where everyone reads pictures from, the app's own kitchen covers among them. */
  mediaStoreUrl: string;
  /** The public web site: terms, privacy, how-it-works videos. */
  webSiteUrl: string;
  /** Host of the maps script and of place details. */
  googleMapsUrl: string;
  /** 39 characters. */
  googleApiKey: string;
  /** Host of the outside reviews. */
  yelpUrl: string;
  /** 128 letters, digits, "-" and "_". */
  yelpApiKey: string;
  /** Detection of what photos show, under an anonymous identity. */
  imageLabels: { region: string; identityPoolId: string };
  /** Where error reports go. */
  errorReportsDsn: string;
  /** The log-in of the social network. */
  facebook: { appId: string; clientToken: string };
  firebase: { apiKey: string; authDomain: string; projectId: string; messagingSenderId: string; appId: string };
  /** The campaigns' links. Without a key there are none. */
  branch: { key: string; linkHost: string };
  /** This app in the stores. */
  androidPackage: string;
  appStoreId: string;
  /** What the host's scanner reads in a plain browser. */
  sampleReservation: { orderId: number; businessKey: string };
}
