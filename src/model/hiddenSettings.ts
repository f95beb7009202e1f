import { isEmployeeUser, type UserRecord, userSettingsToMap, withSettings } from '#/model/user';
import type { Fields } from '#/model/writes';

/** Who may see a setting depends on its group; once moved, each group is a document of its own. */
export const settingGroups = {
  sahip: ['ciroHedefi', 'cikisEsigi', 'sayimEsigi', 'marjUyari'],
  muhasebe: ['primKurali', 'hakedisTarifesi'],
  teklif: ['onayEsigi', 'mudurIndirimSiniri', 'iban'],
  satinAlma: ['satinAlmaEsigi'],
} as const;
export type SettingGroup = keyof typeof settingGroups;

export function visibleSettingGroups(person: UserRecord, business: UserRecord): SettingGroup[] {
  if (!isEmployeeUser(person)) return ['sahip', 'muhasebe', 'teklif', 'satinAlma'];
  if (!business.isletme) return ['teklif'];
  const hasAny = (...duties: string[]) => duties.some((duty) => person.departmanlar.includes(duty));
  const groups: SettingGroup[] = [];
  if (hasAny('muhasebe')) groups.push('muhasebe');
  if (hasAny('mudur', 'satis', 'muhendis', 'ofis', 'muhasebe')) groups.push('teklif');
  if (hasAny('mudur', 'depo', 'muhasebe')) groups.push('satinAlma');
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
    for (const key of settingGroups[group]) if (key in source) seen[key] = source[key];
  }
  return withSettings(business, seen);
}
