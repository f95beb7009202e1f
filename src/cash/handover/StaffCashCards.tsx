import { useAppState, useBusiness, useRights } from '#/account/appState';
import { HeldCashCard } from '#/cash/handover/HeldCashCard';
import { OfficeCashCard } from '#/cash/handover/OfficeCashCard';

/**
 * Cash that customers gave to staff: his own for whoever holds some, everybody's for those who keep the desk.
 * Takes no room while there is none.
 */
export function StaffCashCards() {
  const { repository } = useAppState();
  const { isletme } = useBusiness();
  const { usesCashDesk } = useRights();
  if (!isletme) return null;
  if (usesCashDesk) return <OfficeCashCard />;
  const uid = repository.cashHolderUid;
  return uid && <HeldCashCard uid={uid} />;
}
