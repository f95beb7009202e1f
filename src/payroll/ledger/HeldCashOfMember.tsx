import { useAppState, useRights } from '#/account/appState';
import { useQuery } from '#/account/useQuery';
import { CustodyBanner } from '#/cash/handover/CustodyBanner';
import { HeldCashCard } from '#/cash/handover/HeldCashCard';
import { watchHeldCash } from '#/data/heldCash';
import { freeCash } from '#/model/cashCustody';
import type { StaffMovementRecord } from '#/model/staffMovement';
import { requestCashOffset } from '#/payroll/actions/requestCashOffset';
import { awaitsMember } from '#/payroll/actions/staffEntryTexts';
import type { AccountMember } from '#/payroll/ledger/accountMember';

interface HeldCashOfMemberProps {
  member: AccountMember;
  entries: readonly StaffMovementRecord[];
}

/**
 * Cash of the business in his hands. Who doesn't keep the desk hands it over here: a seller who has become a technician
 * or works in the depot now has a home without a place for it.
 */
export function HeldCashOfMember({ member, entries }: HeldCashOfMemberProps) {
  const { usesCashDesk } = useRights();
  if (member.isOwn && !usesCashDesk) return <HeldCashCard />;
  return <HeldCashBanner member={member} entries={entries} />;
}

/** It can be set off against what he is owed, one request at a time. */
function HeldCashBanner({ member, entries }: HeldCashOfMemberProps) {
  const { repository } = useAppState();
  const { uid, mayEdit, canAnswer } = member;
  const { value: cash } = useQuery(watchHeldCash, uid);
  const balance = cash?.balances.find((one) => one.uid === uid);
  if (!balance) return null;

  const free = freeCash(balance);
  const isAsked = entries.some((entry) => entry.tur === 'mahsup' && awaitsMember(entry));
  const maySetOff = mayEdit && free >= 1 && canAnswer && !isAsked;
  return (
    <CustodyBanner
      balance={balance}
      onSetOff={maySetOff ? () => requestCashOffset(repository, member, free) : undefined}
    />
  );
}
