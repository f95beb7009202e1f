import { sharedValue } from '#/kit/sharedValue';

/** Whose data this is about, null while nobody is signed in. `startPhotoServices` keeps it up to date. */
export const currentUserUid = sharedValue<string | null>(null);
