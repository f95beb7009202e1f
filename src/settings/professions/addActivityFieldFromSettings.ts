import { callFunction } from '#/data/cloudFunctions';
import { callableErrorText } from '#/data/errorTexts';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { whileBusy } from '#/kit/dialogs/whileBusy';
import { openDialog } from '#/kit/pages/pageStack';
import type { ProfessionRecord } from '#/model/profession';
import { ActivityFieldSearchSheet } from '#/settings/professions/ActivityFieldSearchSheet';

/** Only the server may change what a business works in. */
export async function addActivityFieldFromSettings(
  chosen: readonly string[],
  professions: readonly ProfessionRecord[],
): Promise<void> {
  const field = await openDialog(ActivityFieldSearchSheet, { chosen, professions });
  if (!field) return;
  try {
    await whileBusy('Alan ekleniyor…', callFunction('faaliyetAlaniEkle', { alanlar: [field.id] }));
    showSnackMessage(`${field.name} eklendi; cihaz türleri ve işler hazır gelir.`);
  } catch (error) {
    showSnackMessage(callableErrorText(error));
  }
}
