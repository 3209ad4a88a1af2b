// Sets up a new Android project.
import { edit, linkHost, settings } from './phone-project.mjs';

const PERMISSIONS = ['ACCESS_COARSE_LOCATION', 'ACCESS_FINE_LOCATION', 'CAMERA', 'POST_NOTIFICATIONS'];
/** Those permissions would keep phones without these from the app, which can do without. */
const FEATURES = ['camera', 'camera.autofocus', 'location'];

edit('android/app/src/main/AndroidManifest.xml', [
  // A copy on another phone could not read the password, which stays in the first one's keystore.
  ['android:allowBackup="true"', 'android:allowBackup="false"'],
  ['        </activity>', `${linkFilter(linkHost, '/share/', '/l/')}\n        </activity>`],
  ['    </application>', `${facebookApp()}\n    </application>`],
  ['</manifest>', `${needs()}\n</manifest>`],
]);
edit('android/app/src/main/res/values/strings.xml', [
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

function branchKey() {
  return `        <meta-data android:name="io.branch.sdk.BranchKey" android:value="${settings.branch.key}" />`;
}

function needs() {
  return [
    ...PERMISSIONS.map((name) => `    <uses-permission android:name="android.permission.${name}" />`),
    ...FEATURES.map((name) => `    <uses-feature android:name="android.hardware.${name}" android:required="false" />`),
  ].join('\n');
}
