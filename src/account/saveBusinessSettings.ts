import { trackPendingWrite } from '#/data/pendingWrites';
import { businessSettingsWrites } from '#/model/hiddenSettings';
import type { UserRecord } from '#/model/user';
import type { Fields } from '#/model/writes';

/**
 * The one way in which screens save settings. Pass only what was changed: another phone may be changing the rest.
 * A refusal is told in the message bar, where `label` names what wasn't saved.
 */
export function saveBusinessSettingsChange(business: UserRecord, changes: Fields, label: string): void {
  for (const write of businessSettingsWrites(business, changes)) trackPendingWrite([write], label);
}

export const saveBusinessSettings = (business: UserRecord, changes: Fields) =>
  saveBusinessSettingsChange(business, changes, 'Ayarlar');
