/*
 * Turns entries that need an answer into cards, with a different set for each side. Whoever looks
 * at another's account sees the disputes; the member himself sees what he is asked to confirm and
 * what he has disputed. Every answer goes straight to an action that gets the entry, and nothing
 * is remembered here.
 */
import { useAppState } from '#/account/appState';
import type { StaffMovementRecord } from '#/model/staffMovement';
import { answerCashReceipt } from '#/payroll/actions/answerCashReceipt';
import { answerOffsetRequest } from '#/payroll/actions/answerOffsetRequest';
import { cancelStaffEntry } from '#/payroll/actions/cancelStaffEntry';
import { awaitsMember, isDisputed } from '#/payroll/actions/staffEntryTexts';
import { AccountNoticeCard } from '#/payroll/ledger/AccountNoticeCard';
import type { AccountMember } from '#/payroll/ledger/accountMember';
import {
  disputeText,
  lateReceiptQuestion,
  offsetQuestion,
  receiptQuestion,
} from '#/payroll/ledger/noticeTexts';

interface AccountNoticesProps {
  member: AccountMember;
  entries: readonly StaffMovementRecord[];
}

/** What the member is asked, and what he has told those who pay him. */
export function AccountNotices({ member, entries }: AccountNoticesProps) {
  const { repository } = useAppState();
  // Everyone on this side can read the dispute, but without mayEdit the label is undefined and the
  // card has no button. The handler ignores its argument, since yes is the only answer offered.
  if (!member.isOwn)
    return entries
      .filter(isDisputed)
      .map((entry) => (
        <AccountNoticeCard
          key={entry.id}
          isError
          text={disputeText(entry, member)}
          yes={member.mayEdit ? 'Kaydı iptal et' : undefined}
          onAnswer={() => cancelStaffEntry(repository, entry)}
        />
      ));

  // Only entries still waiting for the member are split by tur below, so each of them lands in
  // exactly one of the two groups.
  const waiting = entries.filter(awaitsMember);
  // Receipts come first, then set-offs, which need another action because the member agrees to
  // them and doesn't confirm cash. Disputed entries come last and offer only a yes: he has already
  // said no, and can still report that the money came after all.
  return [
    ...waiting
      .filter(({ tur }) => tur !== 'mahsup')
      .map((entry) => (
        <AccountNoticeCard
          key={entry.id}
          text={receiptQuestion(entry)}
          yes="Aldım"
          no="Almadım"
          onAnswer={(received) => answerCashReceipt(repository, entry, received)}
        />
      )),
    ...waiting
      .filter(({ tur }) => tur === 'mahsup')
      .map((entry) => (
        <AccountNoticeCard
          key={entry.id}
          text={offsetQuestion(entry)}
          yes="Onaylıyorum"
          no="Onaylamıyorum"
          onAnswer={(accepts) => answerOffsetRequest(repository, entry, accepts)}
        />
      )),
    ...entries
      .filter(isDisputed)
      .map((entry) => (
        <AccountNoticeCard
          key={entry.id}
          text={lateReceiptQuestion(entry)}
          yes="Aldım"
          onAnswer={() => answerCashReceipt(repository, entry, true)}
        />
      )),
  ];
}
