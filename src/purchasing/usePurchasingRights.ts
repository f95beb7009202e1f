/*
 * Applies purchasingRights to the current user and business, anew on each render.
 */
import { useBusiness, useCurrentUser } from '#/account/appState';
import { purchasingRights } from '#/model/rights';

export type PurchasingRights = ReturnType<typeof purchasingRights>;

export const usePurchasingRights = (): PurchasingRights => purchasingRights(useCurrentUser(), useBusiness());
