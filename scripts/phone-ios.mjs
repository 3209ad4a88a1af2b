// Sets up a new Xcode project.
import { copyFileSync, mkdirSync, writeFileSync } from 'node:fs';
import plist from 'simple-plist';
import xcode from 'xcode';
import { dictionaries } from './dictionaries.mjs';
import { APP_ICON, edit, linkHost, settings } from './phone-project.mjs';

const APP = 'ios/App/App';
const PROJECT = 'ios/App/App.xcodeproj/project.pbxproj';

/** What the phone says when it asks for a permission: keys of texts. */
const REASONS = {
  NSCameraUsageDescription: 'WHY_CAMERA',
  NSLocationAlwaysAndWhenInUseUsageDescription: 'WHY_LOCATION',
  NSLocationWhenInUseUsageDescription: 'WHY_LOCATION',
  NSPhotoLibraryAddUsageDescription: 'WHY_PHOTOS',
  NSPhotoLibraryUsageDescription: 'WHY_PHOTOS',
};

/** Apple wants to know why the app's plugins use these. */
const PRIVACY = {
  NSPrivacyAccessedAPITypes: Object.entries({ FileTimestamp: 'C617.1', UserDefaults: 'CA92.1' }).map(
    ([api, reason]) => ({
      NSPrivacyAccessedAPIType: `NSPrivacyAccessedAPICategory${api}`,
      NSPrivacyAccessedAPITypeReasons: [reason],
    }),
  ),
};

/** The log-in of Facebook, which may happen in its own app. For that alone: it hears of no start. */
const FACEBOOK = {
  FacebookAppID: settings.facebook.appId,
  FacebookClientToken: settings.facebook.clientToken,
  FacebookAutoLogAppEventsEnabled: false,
  FacebookAdvertiserIDCollectionEnabled: false,
  CFBundleURLTypes: [{ CFBundleURLSchemes: [`fb${settings.facebook.appId}`] }],
  LSApplicationQueriesSchemes: ['fbapi', 'fbauth', 'fbauth2', 'fb-messenger-share-api', 'fbshareextension'],
};

const PUSH_REGISTRATION = `func application(_ application: UIApplication, didRegisterForRemoteNotificationsWithDeviceToken deviceToken: Data) {
        NotificationCenter.default.post(name: .capacitorDidRegisterForRemoteNotifications, object: deviceToken)
    }

    func application(_ application: UIApplication, didFailToRegisterForRemoteNotificationsWithError error: Error) {
        NotificationCenter.default.post(name: .capacitorDidFailToRegisterForRemoteNotifications, object: error)
    }

    `;

/** Facebook's own app answers by an address that opens this one. */
const FACEBOOK_ANSWER = `for context in URLContexts {
            let (sender, note) = (context.options.sourceApplication, context.options.annotation)
            ApplicationDelegate.shared.application(.shared, open: context.url, sourceApplication: sender, annotation: note)
        }
        `;

const info = plist.readFileSync(`${APP}/Info.plist`);
const own = { ...reasonsIn('en'), ...FACEBOOK, ...campaigns(), FacebookDisplayName: info.CFBundleDisplayName };
plist.writeFileSync(`${APP}/Info.plist`, { ...info, ...own });
plist.writeFileSync(`${APP}/PrivacyInfo.xcprivacy`, PRIVACY);
plist.writeFileSync(`${APP}/App.entitlements`, {
  'aps-environment': 'development',
  'com.apple.developer.associated-domains': [linkHost, settings.branch.linkHost]
    .filter(Boolean)
    .map((host) => `applinks:${host}`),
});
for (const code of Object.keys(dictionaries)) {
  const lines = Object.entries(reasonsIn(code)).map(([name, text]) => `${name} = ${JSON.stringify(text)};\n`);
  mkdirSync(`${APP}/${code}.lproj`);
  writeFileSync(`${APP}/${code}.lproj/InfoPlist.strings`, lines.join(''));
}
copyFileSync(APP_ICON, `${APP}/Assets.xcassets/AppIcon.appiconset/AppIcon-512@2x.png`);
for (const scale of ['', '-1', '-2']) {
  copyFileSync('scripts/phone-splash.png', `${APP}/Assets.xcassets/Splash.imageset/splash-2732x2732${scale}.png`);
}
const next = 'func applicationWillResignActive';
const facebookCode = ['import Capacitor\n', 'import Capacitor\nimport FBSDKCoreKit\n'];
edit(`${APP}/AppDelegate.swift`, [
  facebookCode,
  [
    '// Override point for customization after application launch.',
    'ApplicationDelegate.shared.application(application, didFinishLaunchingWithOptions: launchOptions)',
  ],
  [next, `${PUSH_REGISTRATION}${next}`],
]);
const passOn = 'SceneDelegateProxy.shared.scene(scene, openURLContexts: URLContexts)';
edit(`${APP}/SceneDelegate.swift`, [facebookCode, [passOn, `${FACEBOOK_ANSWER}${passOn}`]]);
if (settings.branch.key) passLinksToBranch();
nameFilesToXcode();

/** The service that knows what campaigns' links stand for. */
function campaigns() {
  const { key, linkHost: host } = settings.branch;
  return key ? { branch_key: { live: key }, branch_universal_link_domains: [host] } : {};
}

function passLinksToBranch() {
  const code = ['import Capacitor\n', 'import Capacitor\nimport BranchSDK\n'];
  const start = 'BranchScene.shared().initSession(launchOptions: launchOptions) { _, _, _ in }';
  edit(`${APP}/AppDelegate.swift`, [code, ['        return true\n', `        ${start}\n        return true\n`]]);

  const branch = 'BranchScene.shared().scene(scene, ';
  const proxy = '        SceneDelegateProxy.shared.scene(scene, ';
  const before = (call, first) => [`${proxy}${call}`, `        ${first}\n${proxy}${call}`];
  edit(`${APP}/SceneDelegate.swift`, [
    code,
    before('willConnectTo:', `for activity in connectionOptions.userActivities { ${branch}continue: activity) }`),
    before('openURLContexts:', `${branch}openURLContexts: URLContexts)`),
    before('continue:', `${branch}continue: userActivity)`),
  ]);
}

function reasonsIn(code) {
  return Object.fromEntries(Object.entries(REASONS).map(([name, key]) => [name, dictionaries[code][key]]));
}

/** Only files that the project names are built into the app. */
function nameFilesToXcode() {
  const project = xcode.project(PROJECT).parseSync();
  const group = project.findPBXGroupKey({ path: 'App' });
  project.addBuildProperty('CODE_SIGN_ENTITLEMENTS', 'App/App.entitlements');
  project.addResourceFile('PrivacyInfo.xcprivacy', { lastKnownFileType: 'text.xml' }, group);

  const { fileRef } = project.addLocalizationVariantGroup('InfoPlist.strings');
  project.addToPbxGroup(fileRef, group);
  for (const code of Object.keys(dictionaries)) {
    project.addKnownRegion(code);
    project.addResourceFile(`${code}.lproj/InfoPlist.strings`, { variantGroup: true }, fileRef);
  }
  writeFileSync(PROJECT, project.writeSync());
}
