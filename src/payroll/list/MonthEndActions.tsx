/*
 * Shows warnings about last month's pay above the button that opens the posting page. Both checks
 * work on the same watched month: one finds salaries that weren't written, the other commissions
 * that no longer fit. Each warning lists the names concerned and opens that month.
 */
import Button from '@mui/material/Button';
import { useBusiness, useCurrentUser } from '#/account/appState';
import { useQuery } from '#/account/useQuery';
import { RowsCard } from '#/kit/frames/RowsCard';
import { pushScreen } from '#/kit/pages/pageStack';
import { toneColors } from '#/kit/statusTone';
import { startOfPreviousMonth } from '#/kit/text/calendar';
import { monthPeriodOf } from '#/kit/text/periods';
import { IconBadge } from '#/kit/views/IconBadge';
import { ListRow, rowArrow } from '#/kit/views/ListRow';
import { watchPayrollMonth } from '#/payroll/commission/watchPayrollMonth';
import { changedCommissions, defaultPayrollMonth, unpostedSalaries } from '#/payroll/list/payList';
import { payrollPostingPage } from '#/payroll/pages';
import IconCalendar from '~icons/ic/outline-edit-calendar';
import IconWarning from '~icons/ic/round-warning-amber';

/** Leads to the month's salaries and commissions, and says what of last month's was forgotten or has changed. */
export function MonthEndActions({ now }: { now: Date }) {
  const business = useBusiness();
  const viewer = useCurrentUser();
  const lastMonth = monthPeriodOf(startOfPreviousMonth(now));
  const { value: pay } = useQuery(watchPayrollMonth, lastMonth);
  // While the month is still loading both lists stay empty, so nobody is reported as forgotten
  // before the entries are known.
  const forgotten = pay ? unpostedSalaries(now, business, pay.entries, pay.profiles) : [];
  const changed = pay ? changedCommissions(viewer, business, pay, lastMonth) : [];
  // A notice without names is dropped, and without notices the whole card is left out. The two
  // titles differ, so they can serve as keys.
  const notices = [
    { title: `${lastMonth.label} maaşı yazılmadı`, names: forgotten.map(({ ad }) => ad) },
    { title: `${lastMonth.label} primi değişti`, names: changed.map(({ name }) => name) },
  ].filter(({ names }) => names.length > 0);
  // The warnings lead to last month whatever the day is. The button below goes by
  // defaultPayrollMonth, which changes to the current month from the 11th on.
  const warning = toneColors('uyari');
  return (
    <>
      {notices.length > 0 && (
        <RowsCard hasWideEdge>
          {notices.map(({ title, names }) => (
            <ListRow
              key={title}
              isEntry
              leading={
                <IconBadge icon={IconWarning} background={warning.background} foreground={warning.color} />
              }
              title={title}
              detail={names.map((name) => name || 'İsimsiz').join(', ')}
              trailing={rowArrow}
              onTap={() => pushScreen(payrollPostingPage, { month: lastMonth.start })}
            />
          ))}
        </RowsCard>
      )}
      <Button
        variant="outlined"
        startIcon={<IconCalendar />}
        onClick={() => pushScreen(payrollPostingPage, { month: defaultPayrollMonth(now) })}
      >
        Maaş ve prim yaz
      </Button>
    </>
  );
}
