/*
 * Puts the account page together from records that are already loaded: balance, held cash,
 * notices, actions and one month of movements. Balance and notices always use the records passed
 * in, while the month may switch to a longer list when it lies further back. The chosen period
 * decides which list is watched, the list gives the lines, and these go to both the month view and
 * the PDF.
 */
import { useMemo } from 'react';
import { EMPTY } from 'rxjs';
import { useAppState, useBusiness } from '#/account/appState';
import { useWatch } from '#/data/useWatch';
import { IconAction } from '#/kit/controls/IconAction';
import { PageColumn } from '#/kit/frames/PageColumn';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { TopBar } from '#/kit/frames/TopBar';
import { monthPeriodOf } from '#/kit/text/periods';
import { useShownTime } from '#/kit/useShownTime';
import { Note } from '#/kit/views/Note';
import { PeriodSwitcher } from '#/kit/views/PeriodSwitcher';
import { earningsBalance } from '#/model/earnings';
import type { StaffPayProfile } from '#/model/payProfile';
import type { StaffRecords } from '#/payroll/balance/staffRecords';
import { useStaffBalance } from '#/payroll/balance/useStaffBalance';
import { watchStaffRecords } from '#/payroll/balance/watchStaffRecords';
import { AccountActions } from '#/payroll/ledger/AccountActions';
import { AccountMonth } from '#/payroll/ledger/AccountMonth';
import { AccountNotices } from '#/payroll/ledger/AccountNotices';
import { buildAccountLines } from '#/payroll/ledger/accountLines';
import type { AccountMember } from '#/payroll/ledger/accountMember';
import { BalanceCard } from '#/payroll/ledger/BalanceCard';
import { HeldCashOfMember } from '#/payroll/ledger/HeldCashOfMember';
import { OlderSalaryPayments } from '#/payroll/ledger/OlderSalaryPayments';
import { openStaffAccountStatementPdf } from '#/payroll/statement/openStaffAccountStatementPdf';
import IconPdf from '~icons/ic/outline-picture-as-pdf';

interface StaffAccountProps {
  member: AccountMember;
  records: StaffRecords;
  profile: StaffPayProfile | undefined;
}

export function StaffAccount({ member, records, profile }: StaffAccountProps) {
  const { repository } = useAppState();
  const business = useBusiness();
  const [period, setPeriod] = useShownTime(monthPeriodOf);
  // Taken from the records passed in and not from the longer list, so leafing through the months
  // doesn't change what is owed today.
  const known = useStaffBalance(member.uid, records);
  // Undefined until there is a summary. The PDF button is hidden until then, but it is there for a
  // balance of 0.
  const balance = known.summary && earningsBalance(known.summary);
  // Years back there is more than the newest records: the months up to then need all of it.
  const { uid, isPaidByJob, canAnswer } = member;
  // With records listed since 10 March, the whole of March already counts as older, because its
  // start lies before that day. An undefined listedSince means nothing was left out.
  const isOlder = records.listedSince !== undefined && period.start < records.listedSince;
  // EMPTY completes without a value, so recent months cost no second reading. The last dependency
  // is false for all of them and changes only between older months; moving among recent months
  // therefore doesn't start the watch again.
  const older = useWatch(
    () => (isOlder ? watchStaffRecords(repository, uid, period.start) : EMPTY),
    [repository, uid, isOlder, isOlder && period.start],
  );
  // Until the longer list arrives, or if it fails, the newest records stay on screen.
  const shown = older.value ?? records;
  // The lines run from newest to oldest; the period switcher takes the first one's date as the
  // newest, or undefined when there are none.
  const lines = useMemo(
    () => buildAccountLines(shown, { isPaidByJob, canAnswer }),
    [shown, isPaidByJob, canAnswer],
  );
  // While this is true the month gets no balance. Counting back from today over a list with a gap
  // would give wrong figures, so dashes are shown. After an error the figures do appear, and
  // listedSince of the shorter list brings up the note that they may be incomplete.
  const isLoading = isOlder && !older.value && !older.error;
  // Shared by the month view and the PDF, so that both use the same lines and the same
  // listedSince.
  const account = { member, lines, listedSince: shown.listedSince };

  return (
    <>
      <TopBar
        title={member.isOwn ? 'Cari hesabım' : member.name}
        actions={
          balance !== undefined && (
            <IconAction
              icon={IconPdf}
              label="PDF al"
              onClick={() =>
                openStaffAccountStatementPdf({
                  ...account,
                  repository,
                  balance,
                  business,
                  month: period.start,
                })
              }
            />
          )
        }
      />
      <PageWidthBox>
        <PageColumn>
          <BalanceCard member={member} known={known} />
          <HeldCashOfMember member={member} entries={records.entries} />
          <AccountNotices member={member} entries={records.entries} />
          {member.mayEdit && (
            <AccountActions repository={repository} member={member} balance={balance} profile={profile} />
          )}
          <PeriodSwitcher period={period} onChange={setPeriod} newest={lines[0]?.date} />
          <AccountMonth {...account} balance={isLoading ? undefined : balance} period={period} />
          <OlderSalaryPayments uid={member.uid} />
          <Note>
            Tutarlar net (ele geçen); SGK, vergi ve bordro muhasebecide. Satıra dokununca ayrıntısı açılır.
          </Note>
        </PageColumn>
      </PageWidthBox>
    </>
  );
}
