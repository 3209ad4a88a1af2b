/** Names the app on phones and in the Android store. */
export const appId = 'com.kitchnest.app';

/** What Capacitor's command and its native shell read. */
export default {
  appId,
  appName: 'Kitchnest',
  webDir: 'dist/production/browser',
  // Capacitor's log shows whatever the app gives to the phone, passwords too.
  loggingBehavior: 'none',
  plugins: {
    // The app hides it as soon as its first page stands.
    SplashScreen: { launchShowDuration: 10_000 },
  },
};
