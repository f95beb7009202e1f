import { initializeApp } from 'firebase/app';
import { cloudProject, localCloud } from '#/platform/deployment';

/** Sign-in, database, functions and files all hang on this one application. */
export const cloudApp = initializeApp(cloudProject);

const local = localCloud();
/** `connectFirestoreEmulator` would speak without TLS to a server that is reached with it. */
export const databaseServer = local ? { host: new URL(local).host, ssl: local.startsWith('https:') } : {};
