/*
 * Shows the unpaid jobs and sales of the business, with their totals on top. Until useReceivables
 * delivers the two lists, the page shows a loading view, or RecordsNotLoadedView if the session
 * reports a read error. After that each sale gets a card of its own, while debtorsOf first gathers
 * the jobs into one card per customer. The due sum, the grouping and the sale rows all work from
 * the same now, so they agree on which day it is.
 */
import { memo, useMemo } from 'react';
import { useAppState } from '#/account/appState';
import { RecordsNotLoadedView } from '#/account/RecordsNotLoadedView';
import { useReceivables } from '#/account/useReceivables';
import { recordPaymentDialog } from '#/cash/payment/recordQuotePayment';
import { DebtActions } from '#/customers/receivables/DebtActions';
import { DebtorCard } from '#/customers/receivables/DebtorCard';
import { debtorsOf } from '#/customers/receivables/debtors';
import { useLive } from '#/data/useLive';
import { PageColumn } from '#/kit/frames/PageColumn';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { RowsCard } from '#/kit/frames/RowsCard';
import { SectionHeading } from '#/kit/frames/SectionHeading';
import { TopBar } from '#/kit/frames/TopBar';
import { formatLira } from '#/kit/text/money';
import { sumOf } from '#/kit/text/numbers';
import { useNow } from '#/kit/useNow';
import { EmptyState } from '#/kit/views/EmptyState';
import { LoadingView } from '#/kit/views/LoadingView';
import { LongList } from '#/kit/views/LongList';
import { StatTileRow } from '#/kit/views/StatTileRow';
import { isPaymentDue, jobBalanceDue } from '#/model/job';
import { type QuoteRecord, quoteNumberLabel } from '#/model/quote';
import { addedVat, quoteOpenBalance } from '#/model/quoteBalance';
import { outstandingOnJobs, outstandingOnSales, type Receivables } from '#/model/receivables';
import { noticeWhileReturnable } from '#/model/withdrawalRight';
import { QuoteListTile } from '#/quotes/list/QuoteListTile';
import IconCheck from '~icons/ic/outline-check-circle';

/** "Alacaklar": who owes the business money, and for what. */
export function ReceivablesPage() {
  const session = useAppState();
  // Matters only while there is nothing to show: with owed at hand, a read error leaves the list
  // on the screen.
  const problem = useLive(session.readErrorBanner);
  const owed = useReceivables();
  return (
    <>
      <TopBar title="Alacaklar" />
      <PageWidthBox>
        {!owed && (problem ? <RecordsNotLoadedView /> : <LoadingView />)}
        {owed && <OpenReceivables owed={owed} />}
      </PageWidthBox>
    </>
  );
}

/**
 * The heading over the jobs appears only if sales stand above them; with jobs alone, the tiles
 * already give the same total.
 */
function OpenReceivables({ owed }: { owed: Receivables }) {
  const now = useNow();
  const { jobs, sales } = owed;
  const onJobs = outstandingOnJobs(owed);
  const onSales = outstandingOnSales(owed);
  // Sales add nothing here, only jobs whose payment day has come: of two jobs with 300 and 500
  // open, the second not yet due, 300 is shown.
  const due = sumOf(jobs, (job) => (isPaymentDue(job, now) ? jobBalanceDue(job) : 0));
  // Grouping and sorting run again only when the jobs or the time change, not at each render.
  const debtors = useMemo(() => debtorsOf(jobs, now), [jobs, now]);
  // A customer with two open jobs and an unpaid sale counts once, as the Set keeps each id a
  // single time.
  const customers = new Set([...jobs, ...sales].map(({ musteriId }) => musteriId));
  // Amounts below 1 keep the plain look, so a rest of 0.40 from rounding raises no warning.
  const warning = (amount: number) => (amount >= 1 ? { tone: 'uyari' as const } : {});

  return (
    <PageColumn gap={8}>
      <StatTileRow
        tiles={[
          { value: formatLira(onJobs + onSales), label: 'Bekleyen alacak', ...warning(onJobs + onSales) },
          { value: formatLira(due), label: 'Günü gelen', ...warning(due) },
          { value: String(customers.size), label: 'Müşteri' },
        ]}
      />
      {jobs.length + sales.length === 0 && <EmptyState icon={IconCheck} message="Bekleyen alacak yok." />}
      {sales.length > 0 && <SectionHeading title={`Satışlarda kalan · ${formatLira(onSales)}`} />}
      {sales.length > 0 && (
        <LongList items={sales} rowHeight={136} gap={8}>
          {(sale) => <UnpaidSale sale={sale} now={now} />}
        </LongList>
      )}
      {sales.length > 0 && jobs.length > 0 && (
        <SectionHeading title={`İşlerde kalan · ${formatLira(onJobs)}`} />
      )}
      {jobs.length > 0 && (
        <LongList items={debtors} rowHeight={136} gap={8}>
          {(debtor) => <DebtorCard debtor={debtor} />}
        </LongList>
      )}
    </PageColumn>
  );
}

/**
 * Memoized, so that a row of the long list is drawn again only for another sale or now, or when
 * the app state it reads changes. The notice takes the time of the tap instead of now, since the
 * right it asks about depends on the moment.
 */
const UnpaidSale = memo(function UnpaidSale({ sale, now }: { sale: QuoteRecord; now: Date }) {
  const { repository } = useAppState();
  return (
    <RowsCard hasWideEdge>
      <QuoteListTile quote={sale} now={now} />
      <DebtActions
        customerId={sale.musteriId}
        customerName={sale.musteriAd}
        amount={quoteOpenBalance(sale)}
        title={`${quoteNumberLabel(sale)}${addedVat(sale) > 0 ? ' (KDV dahil)' : ''}`}
        onPay={() => recordPaymentDialog(repository, sale)}
        notice={() => noticeWhileReturnable(sale, new Date())}
      />
    </RowsCard>
  );
});
