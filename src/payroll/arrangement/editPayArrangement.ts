import { trackPendingWrite } from '#/data/pendingWrites';
import type { DataRepository } from '#/data/repository';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { openDialog } from '#/kit/pages/pageStack';
import { payPlanLabel, payProfile, type StaffPayProfile } from '#/model/payProfile';
import type { Write } from '#/model/writes';
import {
  PayArrangementDialog,
  type PayArrangementDialogProps,
} from '#/payroll/arrangement/PayArrangementDialog';

export type PayArrangementOptions = Omit<PayArrangementDialogProps, 'close'>;

/** Asks how somebody will be paid, and stores nothing. */
export const showPayArrangementEditor = (
  options: PayArrangementOptions,
): Promise<StaffPayProfile | undefined> => openDialog(PayArrangementDialog, options);

/**
 * Only what was changed, for somebody else may have it open too. The name goes along: of a member without an
 * arrangement, an empty one was opened that isn't stored.
 */
export function payProfileWrite(
  repository: DataRepository,
  profile: StaffPayProfile,
  opened?: StaffPayProfile,
): Write {
  const path = repository.path('maaslar', profile.id);
  return opened
    ? { path, merge: { ...payProfile.edited(opened, profile), ad: profile.ad } }
    : { path, set: payProfile.whole(profile) };
}

export const savePayProfile = (...saved: Parameters<typeof payProfileWrite>) =>
  trackPendingWrite([payProfileWrite(...saved)], 'Maaş');

/** "Ücret şekli". True when it was saved. */
export async function editPayArrangement(
  repository: DataRepository,
  options: PayArrangementOptions,
): Promise<boolean> {
  const profile = await showPayArrangementEditor(options);
  if (!profile) return false;
  savePayProfile(repository, profile, options.stored);
  showSnackMessage(`${profile.ad}: ${payPlanLabel(profile.sekil)} kaydedildi.`);
  return true;
}
