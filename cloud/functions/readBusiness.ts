import { allSettingGroups, effectiveBusinessRecord, type SettingGroup } from '#/model/hiddenSettings';
import { readUserProfile, type UserRecord } from '#/model/user';
import type { Fields } from '#/model/writes';
import type { Reader } from '#cloud/functions/reader';

/**
 * The business with all its settings, wherever they lie. A call's `caller.business` has only what stands on the
 * business document itself.
 */
export async function readBusiness(uid: string, read: Reader): Promise<UserRecord | undefined> {
  const fields = await read.document(`users/${uid}`);
  if (!fields) return undefined;
  const business = readUserProfile(uid, fields);
  const hidden: Partial<Record<SettingGroup, Fields>> = {};
  if (business.gizliTasindi) {
    for (const group of allSettingGroups) hidden[group] = await read.document(`users/${uid}/gizli/${group}`);
  }
  return effectiveBusinessRecord(business, allSettingGroups, hidden);
}
