/** Raised with each release. The cloud names the oldest one that may still be used. */
export const buildNumber = 27;
