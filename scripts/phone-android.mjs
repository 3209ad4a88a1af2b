// Sets up a new Android project.
import { cpSync, readFileSync, readdirSync, rmSync, writeFileSync } from 'node:fs';
import { APP_ICON, edit, linkHost, settings } from './phone-project.mjs';

const RESOURCES = 'android/app/src/main/res';

const PERMISSIONS = ['ACCESS_COARSE_LOCATION', 'ACCESS_FINE_LOCATION', 'CAMERA', 'POST_NOTIFICATIONS'];
/** Those permissions would keep phones without these from the app, which can do without. */
const FEATURES = ['camera', 'camera.autofocus', 'location'];

edit('android/app/src/main/AndroidManifest.xml', [
  // A copy on another phone could not read the password, which stays in the first one's keystore.
  ['android:allowBackup="true"', 'android:allowBackup="false"'],
  ['        </activity>', `${linkFilter(linkHost, '/share/', '/l/')}\n        </activity>`],
  ['    </application>', `${facebookApp()}\n${noticeIcon()}\n    </application>`],
  ['</manifest>', `${needs()}\n</manifest>`],
]);
edit(`${RESOURCES}/values/strings.xml`, [
  [
    '</resources>',
    `    <string name="facebook_app_id">${settings.facebook.appId}</string>
    <string name="facebook_client_token">${settings.facebook.clientToken}</string>
</resources>`,
  ],
]);
if (settings.branch.key) {
  edit('android/app/src/main/AndroidManifest.xml', [
    ['        </activity>', `${linkFilter(settings.branch.linkHost)}\n        </activity>`],
    ['    </application>', `${branchKey()}\n    </application>`],
  ]);
}
// The scanner asks for it.
edit('android/variables.gradle', [['minSdkVersion = 24', 'minSdkVersion = 26']]);
showLogo();

function linkFilter(host, ...paths) {
  return `            <intent-filter android:autoVerify="true">
                <action android:name="android.intent.action.VIEW" />
                <category android:name="android.intent.category.DEFAULT" />
                <category android:name="android.intent.category.BROWSABLE" />
                <data android:scheme="https" android:host="${host}" />
${paths.map((path) => `                <data android:pathPrefix="${path}" />\n`).join('')}            </intent-filter>
`;
}

/** For its log-in alone: it hears of no start. By way of texts, as a bare number would lose its last digits. */
function facebookApp() {
  return `        <meta-data android:name="com.facebook.sdk.ApplicationId" android:value="@string/facebook_app_id" />
        <meta-data android:name="com.facebook.sdk.ClientToken" android:value="@string/facebook_client_token" />
        <meta-data android:name="com.facebook.sdk.AutoLogAppEventsEnabled" android:value="false" />
        <meta-data android:name="com.facebook.sdk.AdvertiserIDCollectionEnabled" android:value="false" />`;
}

/** Phones show nothing but its outline, which of the app's icon is a mere square. */
function noticeIcon() {
  const logo = readFileSync('src/assets/pictures/logo-mark.svg', 'utf8');
  const paths = [...logo.matchAll(/ d="([^"]+)"/g)].map(
    ([, path]) => `    <path android:fillColor="#fff" android:pathData="${path}" />`,
  );
  writeFileSync(
    `${RESOURCES}/drawable/notice_icon.xml`,
    `<vector xmlns:android="http://schemas.android.com/apk/res/android"
    android:width="24dp" android:height="24dp" android:viewportWidth="32" android:viewportHeight="32">
${paths.join('\n')}
</vector>
`,
  );
  return `        <meta-data android:name="com.google.firebase.messaging.default_notification_icon" android:resource="@drawable/notice_icon" />`;
}

function branchKey() {
  return `        <meta-data android:name="io.branch.sdk.BranchKey" android:value="${settings.branch.key}" />`;
}

/** As the app's icon and while it starts. */
function showLogo() {
  cpSync(APP_ICON, `${RESOURCES}/drawable-nodpi/app_icon.png`);
  for (const name of ['ic_launcher', 'ic_launcher_round']) {
    edit(`${RESOURCES}/mipmap-anydpi-v26/${name}.xml`, [['@mipmap/ic_launcher_foreground', '@drawable/app_icon']]);
  }
  for (const folder of readdirSync(RESOURCES)) rmSync(`${RESOURCES}/${folder}/splash.png`, { force: true });
  writeFileSync(
    `${RESOURCES}/drawable/splash.xml`,
    `<?xml version="1.0" encoding="utf-8"?>
<layer-list xmlns:android="http://schemas.android.com/apk/res/android">
    <item android:drawable="@color/ic_launcher_background" />
    <item android:drawable="@drawable/app_icon" android:gravity="center" android:width="192dp" android:height="192dp" />
</layer-list>
`,
  );
}

function needs() {
  return [
    ...PERMISSIONS.map((name) => `    <uses-permission android:name="android.permission.${name}" />`),
    ...FEATURES.map((name) => `    <uses-feature android:name="android.hardware.${name}" android:required="false" />`),
  ].join('\n');
}
