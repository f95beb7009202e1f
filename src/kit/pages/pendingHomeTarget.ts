import { sharedValue } from '#/kit/sharedValue';

/**
 * What a tapped notification or the phone asks to see, such as "takvim" or "teklif:" and a quote's id.
 * It waits here until a home is shown, which takes it and clears it.
 */
export const pendingHomeTarget = sharedValue<string | undefined>(undefined);
