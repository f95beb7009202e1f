import { trackPendingWrite } from '#/data/pendingWrites';
import type { DataRepository } from '#/data/repository';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { openDialog } from '#/kit/pages/pageStack';
import { payPlanLabel, payProfile, type StaffPayProfile } from '#/model/payProfile';
import {
  PayArrangementDialog,
  type PayArrangementDialogProps,
} from '#/payroll/arrangement/PayArrangementDialog';

export type PayArrangementOptions = Omit<PayArrangementDialogProps, 'close'>;

/** Asks how somebody will be paid, and stores nothing. */
export const showPayArrangementEditor = (
  options: PayArrangementOptions,
): Promise<StaffPayProfile | undefined> => openDialog(PayArrangementDialog, options);

export function savePayProfile(repository: DataRepository, profile: StaffPayProfile): void {
  const path = repository.path('maaslar', profile.id);
  trackPendingWrite([{ path, set: payProfile.whole(profile) }], 'Maaş');
}

/** "Ücret şekli". True when it was saved. */
export async function editPayArrangement(
  repository: DataRepository,
  options: PayArrangementOptions,
): Promise<boolean> {
  const profile = await showPayArrangementEditor(options);
  if (!profile) return false;
  savePayProfile(repository, profile);
  showSnackMessage(`${profile.ad}: ${payPlanLabel(profile.sekil)} kaydedildi.`);
  return true;
}
