import Button from '@mui/material/Button';
import { useBusiness } from '#/account/appState';
import { useQuery } from '#/account/useQuery';
import { watchStaffTransactionsForPeriod } from '#/data/payrollQueries';
import { RowsCard } from '#/kit/frames/RowsCard';
import { pushScreen } from '#/kit/pages/pageStack';
import { toneColors } from '#/kit/statusTone';
import { startOfPreviousMonth } from '#/kit/text/calendar';
import { formatMonthYear, monthKey } from '#/kit/text/dates';
import { IconBadge } from '#/kit/views/IconBadge';
import { ListRow, rowArrow } from '#/kit/views/ListRow';
import type { StaffPayProfile } from '#/model/payProfile';
import { defaultPayrollMonth, unpostedSalaries } from '#/payroll/list/payList';
import { payrollPostingPage } from '#/payroll/pages';
import IconCalendar from '~icons/ic/outline-edit-calendar';
import IconWarning from '~icons/ic/round-warning-amber';

/** Leads to the month's salaries and commissions, and says when last month's were forgotten. */
export function MonthEndActions({ profiles, now }: { profiles: readonly StaffPayProfile[]; now: Date }) {
  const business = useBusiness();
  const lastMonth = startOfPreviousMonth(now);
  const key = monthKey(lastMonth);
  const { value } = useQuery(watchStaffTransactionsForPeriod, key);
  const forgotten = value?.isComplete ? unpostedSalaries(now, business, value.records, profiles) : [];
  const warning = toneColors('uyari');
  return (
    <>
      {forgotten.length > 0 && (
        <RowsCard hasWideEdge>
          <ListRow
            isEntry
            leading={
              <IconBadge icon={IconWarning} background={warning.background} foreground={warning.color} />
            }
            title={`${formatMonthYear(lastMonth)} maaşı yazılmadı`}
            detail={forgotten.map(({ ad }) => ad || 'İsimsiz').join(', ')}
            trailing={rowArrow}
            onTap={() => pushScreen(payrollPostingPage, { month: lastMonth })}
          />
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
