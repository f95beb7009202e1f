// Puts the built application into an Android project in android/, made anew each time: open that folder in
// Android Studio, or run `./gradlew assembleRelease` in it. Its tool wants a newer Node than the rest of us, so
// it comes with one of its own.
import {
  copyFileSync,
  existsSync,
  mkdirSync,
  readdirSync,
  readFileSync,
  rmSync,
  writeFileSync,
} from 'node:fs';
import { dirname, join } from 'node:path';
import { build, install, needSettings, root, run, stop } from './prepare.mjs';

// A phone can't tell by its own address where customers open their quotes.
if (process.env.VITE_API_KEY) needSettings('WEB_ADDRESS');
install();
build('phone', ['app']);
rmSync(join(root, 'android'), { recursive: true, force: true });
const capacitor = ['-y', '-p', 'node@24', '-p', '@capacitor/cli@8', 'cap', 'add', 'android'];
if (!run('npx', capacitor, { shown: true })) stop('The Android project could not be made.');

const app = join(root, 'android', 'app');
const main = join(app, 'src', 'main');

/** Changes a file that the tool has made. */
function change(path, ...changes) {
  let text = readFileSync(path, 'utf8');
  for (const [found, written] of changes) {
    if (!text.includes(found)) stop(`${path} looks different from what this script expects.`);
    text = text.replace(found, written);
  }
  writeFileSync(path, text);
}

// A store takes a release only with a higher number than the last one's.
const release = /buildNumber = (\d+)/.exec(
  readFileSync(join(root, 'src/platform/buildNumber.ts'), 'utf8'),
)[1];
change(
  join(app, 'build.gradle'),
  ['versionCode 1\n', `versionCode ${release}\n`],
  ['versionName "1.0"', `versionName "${release}"`],
);

// Our pictures in place of the tool's. Android makes the other sizes of each.
const resources = join(main, 'res');
for (const name of readdirSync(resources)) {
  if (/^(drawable|mipmap-.*dpi$)/.test(name)) rmSync(join(resources, name), { recursive: true });
}
const homeScreenIcon = 'public/assets/marka/simge_192.png';
for (const [from, to] of [
  ['phone/ic_bildirim.png', 'drawable/ic_bildirim.png'],
  ['phone/ic_launcher_foreground.png', 'mipmap-xxhdpi/ic_launcher_foreground.png'],
  // Before Android 8, which lays the sign on our colour itself.
  [homeScreenIcon, 'mipmap-xxxhdpi/ic_launcher.png'],
  [homeScreenIcon, 'mipmap-xxxhdpi/ic_launcher_round.png'],
]) {
  mkdirSync(dirname(join(resources, to)), { recursive: true });
  copyFileSync(join(root, from), join(resources, to));
}
change(join(resources, 'values', 'ic_launcher_background.xml'), ['#FFFFFF', '#0E0F12']);
change(join(resources, 'values', 'styles.xml'), [
  '<item name="android:background">@drawable/splash</item>',
  `<item name="windowSplashScreenBackground">@color/ic_launcher_background</item>
        <item name="windowSplashScreenAnimatedIcon">@mipmap/ic_launcher_foreground</item>`,
]);

// Our own class, for what no plugin does.
const code = join(main, 'java', 'app', 'ortafel');
for (const name of ['MainActivity', 'OrtafelPlugin', 'CallReceiver']) {
  copyFileSync(join(root, 'phone', `${name}.java`), join(code, `${name}.java`));
}
const calls = `        <receiver android:name=".CallReceiver" android:exported="true">
            <intent-filter>
                <action android:name="android.intent.action.PHONE_STATE" />
            </intent-filter>
        </receiver>
`;

// The messaging service's own settings file for this application; without it no push messages come.
const messaging = join(root, 'phone', 'google-services.json');
if (existsSync(messaging)) copyFileSync(messaging, join(app, 'google-services.json'));
else console.warn('phone/google-services.json is missing: this build gets no push messages.');
const messagingDefaults = { icon: ['resource', '@drawable/ic_bildirim'], channel_id: ['value', 'anlik'] };
const defaults = Object.entries(messagingDefaults).map(
  ([name, [kind, value]]) =>
    `        <meta-data android:name="com.google.firebase.messaging.default_notification_${name}" android:${kind}="${value}" />\n`,
);

const permissions = ['CAMERA', 'POST_NOTIFICATIONS', 'READ_PHONE_STATE'].map(
  (name) => `    <uses-permission android:name="android.permission.${name}" />\n`,
);
change(
  join(main, 'AndroidManifest.xml'),
  // A backup would carry this phone's identity and its waiting photos to the next phone.
  ['android:allowBackup="true"', 'android:allowBackup="false"'],
  ['<manifest ', '<manifest xmlns:tools="http://schemas.android.com/tools" '],
  ['</application>', `${defaults.join('')}${calls}    </application>`],
  [
    '</manifest>',
    `${permissions.join('')}    <uses-permission android:name="android.permission.SCHEDULE_EXACT_ALARM" tools:node="remove" />\n</manifest>`,
  ],
);

if (!process.env.VITE_LOCAL_CLOUD && !process.env.VITE_API_KEY) {
  console.warn('This application finds no cloud: set VITE_LOCAL_CLOUD or the settings of a hosted one.');
}
