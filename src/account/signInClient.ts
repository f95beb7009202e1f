import { connectAuthEmulator, indexedDBLocalPersistence, initializeAuth } from 'firebase/auth';
import { cloudApp } from '#/data/cloudApp';
import { localCloud } from '#/platform/deployment';

/** Alone in its file: the sign-in page loads this and nothing of the database. */
export const signInClient = initializeAuth(cloudApp, { persistence: [indexedDBLocalPersistence] });

const local = localCloud();
if (local) connectAuthEmulator(signInClient, local, { disableWarnings: true });
