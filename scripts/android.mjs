// Puts the built application into an Android project in android/, made anew each time: open that folder in
// Android Studio, or run `./gradlew assembleRelease` in it. Its tool wants a newer Node than the rest of us, so
// it comes with one of its own.
import { copyFileSync, existsSync, mkdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { build, install, needSettings, root, run, stop } from './prepare.mjs';

// A phone can't tell by its own address where customers open their quotes.
if (process.env.VITE_API_KEY) needSettings('WEB_ADDRESS');
install();
build('phone', ['app']);
rmSync(join(root, 'android'), { recursive: true, force: true });
const capacitor = ['-y', '-p', 'node@24', '-p', '@capacitor/cli@8', 'cap', 'add', 'android'];
if (!run('npx', capacitor, { shown: true })) stop('The Android project could not be made.');

const main = join(root, 'android', 'app', 'src', 'main');
mkdirSync(join(main, 'res', 'drawable'), { recursive: true });
copyFileSync(join(root, 'phone', 'ic_bildirim.png'), join(main, 'res', 'drawable', 'ic_bildirim.png'));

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
if (existsSync(messaging)) copyFileSync(messaging, join(root, 'android', 'app', 'google-services.json'));
else console.warn('phone/google-services.json is missing: this build gets no push messages.');
const messagingDefaults = { icon: ['resource', '@drawable/ic_bildirim'], channel_id: ['value', 'anlik'] };
const defaults = Object.entries(messagingDefaults).map(
  ([name, [kind, value]]) =>
    `        <meta-data android:name="com.google.firebase.messaging.default_notification_${name}" android:${kind}="${value}" />\n`,
);

const permissions = ['CAMERA', 'POST_NOTIFICATIONS', 'READ_PHONE_STATE'].map(
  (name) => `    <uses-permission android:name="android.permission.${name}" />\n`,
);
const manifest = join(main, 'AndroidManifest.xml');
const text = readFileSync(manifest, 'utf8')
  // A backup would carry this phone's identity and its waiting photos to the next phone.
  .replace('android:allowBackup="true"', 'android:allowBackup="false"')
  .replace('<manifest ', '<manifest xmlns:tools="http://schemas.android.com/tools" ')
  .replace('</application>', `${defaults.join('')}${calls}    </application>`)
  .replace(
    '</manifest>',
    `${permissions.join('')}    <uses-permission android:name="android.permission.SCHEDULE_EXACT_ALARM" tools:node="remove" />\n</manifest>`,
  );
if (!text.includes('allowBackup="false"'))
  stop('The manifest looks different from what this script expects.');
writeFileSync(manifest, text);

if (!process.env.VITE_LOCAL_CLOUD && !process.env.VITE_API_KEY) {
  console.warn('This application finds no cloud: set VITE_LOCAL_CLOUD or the settings of a hosted one.');
}
