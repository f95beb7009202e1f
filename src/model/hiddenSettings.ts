import { computeUserRights } from '#/model/rights';
import {
  isEmployeeUser,
  settingGroups,
  type UserRecord,
  userSettingsToMap,
  withSettings,
} from '#/model/user';
import type { Fields, Write } from '#/model/writes';

export type SettingGroup = keyof typeof settingGroups;
export const allSettingGroups = Object.keys(settingGroups) as SettingGroup[];

export function visibleSettingGroups(person: UserRecord, business: UserRecord): SettingGroup[] {
  if (!isEmployeeUser(person)) return allSettingGroups;
  if (!business.isletme) return ['teklif'];
  const rights = computeUserRights(person, business);
  const groups: SettingGroup[] = [];
  if (rights.usesCashDesk) groups.push('muhasebe');
  if (rights.usesQuotes) groups.push('teklif');
  if (rights.seesPurchases) groups.push('satinAlma');
  return groups;
}

/** The business as this person may know it: settings of other groups read as never set. */
export function effectiveBusinessRecord(
  business: UserRecord,
  groups: readonly SettingGroup[],
  hidden: Partial<Record<SettingGroup, Fields>>,
): UserRecord {
  const own = userSettingsToMap(business);
  const seen: Fields = {};
  for (const group of groups) {
    const source = business.gizliTasindi ? (hidden[group] ?? {}) : own;
    for (const key in settingGroups[group]) if (key in source) seen[key] = source[key];
  }
  return withSettings(business, seen);
}

const groupOf = (key: string) => allSettingGroups.find((group) => key in settingGroups[group]);

/** Where each changed setting belongs: on the business document, or in its group's own. */
function splitSettingsForHiddenGroups(changes: Fields, alsoVisible: boolean) {
  const hidden: Partial<Record<SettingGroup, Fields>> = {};
  const visible: Fields = {};
  for (const [key, value] of Object.entries(changes)) {
    const group = groupOf(key);
    if (group) hidden[group] = { ...hidden[group], [key]: value };
    if (!group || alsoVisible) visible[key] = value;
  }
  return { hidden, visible };
}

/** Until its hidden settings have moved, everybody reads the business document; the groups get their copy already. */
export function businessSettingsWrites(business: UserRecord, changes: Fields): Write[] {
  const path = `users/${business.id}`;
  const { hidden, visible } = splitSettingsForHiddenGroups(changes, !business.gizliTasindi);
  const writes: Write[] = Object.keys(visible).length > 0 ? [{ path, update: visible }] : [];
  for (const [group, merge] of Object.entries(hidden)) writes.push({ path: `${path}/gizli/${group}`, merge });
  return writes;
}
