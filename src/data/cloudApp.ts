import { initializeApp } from 'firebase/app';
import { cloudProject } from '#/platform/deployment';

/** Sign-in, database, functions and files all hang on this one application. */
export const cloudApp = initializeApp(cloudProject);
