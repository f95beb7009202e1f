import { effectiveBusinessRecord, type SettingGroup, settingGroups } from '#/model/hiddenSettings';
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
  const groups = Object.keys(settingGroups) as SettingGroup[];
  const hidden: Partial<Record<SettingGroup, Fields>> = {};
  if (business.gizliTasindi) {
    for (const group of groups) hidden[group] = await read.document(`users/${uid}/gizli/${group}`);
  }
  return effectiveBusinessRecord(business, groups, hidden);
}
