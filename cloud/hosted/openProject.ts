import { deleteApp, initializeApp as openClient } from 'firebase/app';
import {
  type Auth,
  connectAuthEmulator,
  initializeAuth,
  inMemoryPersistence,
  multiFactor,
  signInWithEmailAndPassword,
  TotpMultiFactorGenerator,
} from 'firebase/auth';
import { applicationDefault, initializeApp } from 'firebase-admin/app';
import { getAuth, type MultiFactorConfig } from 'firebase-admin/auth';
import { FieldValue, getFirestore } from 'firebase-admin/firestore';
import { cloudProject, isHosted, loginDomain, namesLoginDomain } from '#/platform/deployment';
import type { OwnCloud } from '#cloud/functions/account/openOwnAccount';
import { stepAt, totpCode } from '#cloud/local/auth/totp';

/** A project of the hosted cloud, reached with the key file of its service account. */
export function openProject(projectId: string): OwnCloud {
  if (!process.env.GOOGLE_APPLICATION_CREDENTIALS) {
    throw new Error(
      "GOOGLE_APPLICATION_CREDENTIALS has to name the key file of the project's service account (Project settings, Service accounts).",
    );
  }
  if (!namesLoginDomain) {
    throw new Error(
      'VITE_LOGIN_DOMAIN is missing: it has to be the one that the application was built with.',
    );
  }
  // Named, so that tests can run it beside the functions, whose app is the one without a name.
  const app = initializeApp({ projectId, credential: applicationDefault() }, 'own');
  return {
    cloud: {
      database: getFirestore(app),
      fieldValues: FieldValue,
      accounts: getAuth(app),
      now: new Date(),
      settings: { loginDomain },
    },
    async enrolAuthenticator(uid, email, password) {
      if (!isHosted)
        throw new Error('VITE_API_KEY is missing: an administrator needs it for his second factor.');
      // The service takes a second factor only from somebody whose address is known to be his.
      await getAuth(app).updateUser(uid, { emailVerified: true });
      const totp = { state: 'ENABLED', totpProviderConfig: { adjacentIntervals: 1 } };
      // Without `state`: whether text messages are a second factor stays as it is.
      const multiFactorConfig = { providerConfigs: [totp] } as MultiFactorConfig;
      await getAuth(app).projectConfigManager().updateProjectConfig({ multiFactorConfig });

      const client = openClient(cloudProject);
      const auth = initializeAuth(client, { persistence: inMemoryPersistence });
      // The server client obeys this variable by itself.
      const standIn = process.env.FIREBASE_AUTH_EMULATOR_HOST;
      if (standIn) connectAuthEmulator(auth, `http://${standIn}`, { disableWarnings: true });
      return enrol(auth, email, password).finally(() => deleteApp(client));
    },
  };
}

/** The server client can't enrol an authenticator app, so the account does it for itself. Gives the app's key. */
async function enrol(auth: Auth, email: string, password: string): Promise<string> {
  const { user } = await signInWithEmailAndPassword(auth, email, password);
  const secret = await TotpMultiFactorGenerator.generateSecret(await multiFactor(user).getSession());
  const code = totpCode(secret.secretKey, stepAt(Date.now()));
  await multiFactor(user).enroll(TotpMultiFactorGenerator.assertionForEnrollment(secret, code), 'Ortafel');
  return secret.secretKey;
}
