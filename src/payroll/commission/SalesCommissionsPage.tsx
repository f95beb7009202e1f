/*
 * Lists the commissions of one month, a card for each salesperson. The chosen period drives the
 * query; its value and the business's rule are turned into one month per person, sorted and handed
 * to the cards. Only the part below the rule depends on the query, so the month can still be
 * switched while it loads or after it failed.
 */
import Button from '@mui/material/Button';
import { useBusiness, useRights } from '#/account/appState';
import { useQuery } from '#/account/useQuery';
import { PageColumn } from '#/kit/frames/PageColumn';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { TopBar } from '#/kit/frames/TopBar';
import { monthPeriodOf } from '#/kit/text/periods';
import { useShownTime } from '#/kit/useShownTime';
import { EmptyState } from '#/kit/views/EmptyState';
import { LoadingView } from '#/kit/views/LoadingView';
import { Note } from '#/kit/views/Note';
import { PeriodSwitcher } from '#/kit/views/PeriodSwitcher';
import { RetryView } from '#/kit/views/RetryView';
import { describeCommissionRule } from '#/model/commissionRule';
import { CommissionCard } from '#/payroll/commission/CommissionCard';
import { editCommissionRule } from '#/payroll/commission/CommissionRuleDialog';
import { commissionSalespeople } from '#/payroll/commission/commissionSalespeople';
import { commissionFigures, salespersonMonth } from '#/payroll/commission/salespersonMonth';
import { watchPayrollMonth } from '#/payroll/commission/watchPayrollMonth';
import IconGroups from '~icons/ic/outline-groups';
import IconTune from '~icons/ic/round-tune';
import styles from './SalesCommissionsPage.module.css';

/** "Satışçı primi": what the salespeople sold in a month, and what it earns them. */
export function SalesCommissionsPage() {
  const business = useBusiness();
  const { isOwner } = useRights();
  const [period, setPeriod] = useShownTime(monthPeriodOf);
  // A new period asks for another month; `content` then tells three cases apart: failed, still
  // loading, and read.
  const { value, error, retry } = useQuery(watchPayrollMonth, period);
  // The present rule applies to whichever month is shown, so changing it also changes the figures
  // worked out for earlier months.
  const rule = business.primKurali;
  // The owner is told where to enter a rule, as the button for it is shown to him alone.
  const missingRule = isOwner
    ? 'Prim kuralı yok. Sağ üstten "Kural" ile gir.'
    : 'Prim kuralı yok; patron girer.';

  function content() {
    // Null counts as a failure, unlike undefined, which means loading. This test has to come
    // first, or null would show the loading view for good.
    if (error || value === null)
      return (
        <RetryView
          message="Prim listesi açılamadı. İnternet bağlantını kontrol edip yeniden dene."
          onRetry={retry}
        />
      );
    if (!value) return <LoadingView />;
    // Highest sales first: 5000 stands above 3000. Sorting in place is harmless, since `map` has
    // just made a new array.
    const months = commissionSalespeople(business, value)
      .map((person) => salespersonMonth(person, value, rule))
      .sort((a, b) => commissionFigures(b).sales - commissionFigures(a).sales);
    // Reached after a successful read, so an empty list really means that nobody is to be shown,
    // not that data is still on its way.
    if (months.length === 0) return <EmptyState icon={IconGroups} message="Satış departmanında kimse yok." />;
    return (
      <>
        {months.map((month) => (
          <CommissionCard key={month.uid} month={month} period={period} entries={value.entries} />
        ))}
        <Note>
          Prim carisine yazılınca satışçı Cari hesabım'da görür; ödemeyi kişinin carisinden yap. Yanlış
          yazılan prim carisinden iptal edilir.
        </Note>
      </>
    );
  }

  return (
    <>
      <TopBar
        title="Satışçı primi"
        actions={
          isOwner && (
            <Button color="inherit" startIcon={<IconTune />} onClick={() => editCommissionRule(business)}>
              Kural
            </Button>
          )
        }
      />
      <PageWidthBox>
        <PageColumn>
          <PeriodSwitcher period={period} onChange={setPeriod} />
          <p className={styles.rule}>
            {rule.oran > 0 ? `Kural: ${describeCommissionRule(rule)}` : missingRule}
          </p>
          {content()}
        </PageColumn>
      </PageWidthBox>
    </>
  );
}
