import { useEffect, useRef, useState } from 'react';
import { useAppState, useBusiness, useCurrentUser } from '#/account/appState';
import { useQuery } from '#/account/useQuery';
import { watchStaffTransactionsForPeriod } from '#/data/payrollQueries';
import { trackPendingWrite } from '#/data/pendingWrites';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { PageColumn } from '#/kit/frames/PageColumn';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { TopBar } from '#/kit/frames/TopBar';
import { UnsavedChangesGuard } from '#/kit/pages/UnsavedChangesGuard';
import { startOfPreviousMonth } from '#/kit/text/calendar';
import { monthKey } from '#/kit/text/dates';
import { monthPeriodOf } from '#/kit/text/periods';
import { BottomActionBar } from '#/kit/views/BottomActionBar';
import { EmptyState } from '#/kit/views/EmptyState';
import { LoadingView } from '#/kit/views/LoadingView';
import { Note } from '#/kit/views/Note';
import { PeriodSwitcher } from '#/kit/views/PeriodSwitcher';
import { RetryView } from '#/kit/views/RetryView';
import { staffEntryFields, writtenMeanwhile } from '#/payroll/actions/staffEntry';
import { postedEntry } from '#/payroll/commission/monthEntry';
import { watchPayrollMonth } from '#/payroll/commission/watchPayrollMonth';
import { PayrollRowCard } from '#/payroll/posting/PayrollRowCard';
import {
  holdsTypedPay,
  isMonthEndPostingDue,
  type PayrollInput,
  payrollPostings,
} from '#/payroll/posting/payrollEntries';
import { payrollRows } from '#/payroll/posting/payrollRows';
import IconBadge from '~icons/ic/outline-badge';

/** By uid. */
type PayrollInputs = Readonly<Record<string, PayrollInput>>;

/** "Maaş ve prim yaz": what everybody has earned in a month goes to his account. No money moves yet. */
export function PayrollPage({ month }: { month: Date }) {
  const { repository } = useAppState();
  const business = useBusiness();
  const person = useCurrentUser();
  const [period, setPeriod] = useState(() => monthPeriodOf(month));
  /** By month: a look at another one drops nothing. */
  const [inputsOf, setInputsOf] = useState<Readonly<Record<string, PayrollInputs>>>({});
  const shown = monthKey(period.start);
  const inputs = inputsOf[shown] ?? {};
  const pay = useQuery(watchPayrollMonth, period);
  const monthBefore = monthKey(startOfPreviousMonth(period.start));
  const { value: writtenBefore } = useQuery(watchStaffTransactionsForPeriod, monthBefore);

  // The month has what was written a moment later: until then a second tap would write it all again.
  const hasChanged = useRef(() => {});
  useEffect(() => hasChanged.current(), [pay.value]);

  const rows = pay.value && payrollRows(business, pay.value, period);
  const due = rows?.filter((row) => isMonthEndPostingDue(person, row, inputs[row.uid])) ?? [];

  // Another month's people aren't here to be looked at: it counts as it was when it was last shown.
  const unwritten = useRef(new Map<string, boolean>());
  useEffect(() => {
    const holdsTyped = rows?.some((row) => holdsTypedPay(row, inputs[row.uid]));
    if (holdsTyped !== undefined) unwritten.current.set(shown, holdsTyped);
  });

  function enter(uid: string, changes: PayrollInput) {
    setInputsOf((all) => ({
      ...all,
      [shown]: { ...all[shown], [uid]: { ...all[shown]?.[uid], ...changes } },
    }));
  }

  function postPayroll() {
    if (!pay.value) return;
    const taken = pay.value.entries.map(({ id }) => id);
    const postings = payrollPostings(person, { rows: due, inputs, period, taken, now: new Date() });
    if (postings.length === 0) return showSnackMessage('Yazılacak maaş ya da prim yok.');
    const writes = postings.map((one) => ({
      path: repository.path('personelHareketleri', one.id),
      set: staffEntryFields(repository, one.person, one.entry),
    }));
    // What was typed stays: should the server refuse, it is all there to be tried again.
    trackPendingWrite(writes, 'Maaş ve prim', writtenMeanwhile);
    const people = new Set(postings.map((one) => one.person.uid)).size;
    showSnackMessage(`${people} kişinin ${period.label} maaş ve primi carisine yazıldı.`);
    return new Promise<void>((changed) => {
      hasChanged.current = changed;
    });
  }

  const failed = pay.error || pay.value === null;
  return (
    <>
      <UnsavedChangesGuard isDirty={() => [...unwritten.current.values()].includes(true)} />
      <TopBar title="Maaş ve prim yaz" />
      <PageWidthBox>
        <PageColumn gap={10}>
          <PeriodSwitcher period={period} onChange={setPeriod} />
          {failed ? (
            <RetryView
              message="Liste açılamadı. İnternet bağlantını kontrol edip yeniden dene."
              onRetry={pay.retry}
            />
          ) : (
            <>
              <Note>
                Yazılan tutar çalışanın carisine hak edilen olarak düşer ve kişiye bildirim gider. Kasaya
                dokunmaz; para, ödeme yapılınca çıkar. O aya özel farkı (eksik gün, mesai) tutarda düzelt,
                nedenini nota yaz.
              </Note>
              {!rows && <LoadingView />}
              {rows?.length === 0 && (
                <EmptyState
                  icon={IconBadge}
                  message="Bu ay maaş ya da satış primi yazılacak kimse yok. Çalışanın ücret şeklini Personel'den seç."
                />
              )}
              {rows?.map((row) => (
                <PayrollRowCard
                  key={row.uid}
                  row={row}
                  salaryBefore={
                    writtenBefore?.isComplete
                      ? postedEntry(writtenBefore.records, 'maas', row.uid)
                      : undefined
                  }
                  input={inputs[row.uid]}
                  onInput={(changes) => enter(row.uid, changes)}
                />
              ))}
            </>
          )}
        </PageColumn>
      </PageWidthBox>
      {!failed && due.length > 0 && (
        <BottomActionBar
          primaryLabel={`${period.label} maaş ve primlerini yaz (${due.length} kişi)`}
          onPrimary={postPayroll}
        />
      )}
    </>
  );
}
