/**
 * Raised with each release; the Android application's version as well. The cloud names the oldest one that may still
 * be used.
 */
export const buildNumber = 31;
