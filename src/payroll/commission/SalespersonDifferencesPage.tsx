/*
 * Lists the quotes that carry a price difference, gathered under whoever prepared them, with one
 * card per seller and one tappable row per quote. The query's records are grouped by uid, or by
 * the name in `yapan` where the uid is empty, and each group is passed to the helpers below for
 * its heading, its total and its rows. A cancelled sale keeps its row but adds nothing to the
 * total, because the sum and the row both ask `countsAsDifference`, the same test that the monthly
 * commission uses.
 */
import { useBusiness } from '#/account/appState';
import { useQuery } from '#/account/useQuery';
import { watchQuotesWithPriceDifference } from '#/data/quoteQueries';
import { AlignedRows } from '#/kit/frames/AlignedRows';
import { Card } from '#/kit/frames/Card';
import { PageColumn } from '#/kit/frames/PageColumn';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { TopBar } from '#/kit/frames/TopBar';
import { pushScreen } from '#/kit/pages/pageStack';
import { formatDateLong } from '#/kit/text/dates';
import { formatLira } from '#/kit/text/money';
import { sumOf } from '#/kit/text/numbers';
import { groupedBy } from '#/kit/text/order';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { EmptyState } from '#/kit/views/EmptyState';
import { ListRow } from '#/kit/views/ListRow';
import { LoadingView } from '#/kit/views/LoadingView';
import { ReadErrorView } from '#/kit/views/ReadErrorView';
import { RowAmount } from '#/kit/views/RowAmount';
import { type QuoteRecord, quoteNumberLabel } from '#/model/quote';
import type { UserRecord } from '#/model/user';
import { countsAsDifference } from '#/payroll/commission/salespersonMonth';
import { quotePage } from '#/quotes/pages';
import IconBalance from '~icons/ic/outline-balance';
import styles from './SalespersonDifferencesPage.module.css';

/** "Satışçı farkları": jobs that cost more than was quoted, by who quoted them. */
export function SalespersonDifferencesPage() {
  // A missing `value` shows the loading view, an empty array the empty state. An error takes the
  // place of the whole list, even if records are at hand.
  const { value, error, retry } = useQuery(watchQuotesWithPriceDifference);
  const business = useBusiness();
  // Somebody else may have revised it since; it lowers the commission of whose quote it is.
  const groups = groupedBy(value ?? [], ({ hazirlayanUid, yapan }) => hazirlayanUid || yapan);
  return (
    <>
      <TopBar title="Satışçı farkları" />
      {error ? (
        <ReadErrorView title="Farklar listesi açılamadı" onRetry={retry} />
      ) : (
        <PageWidthBox>
          <PageColumn>
            {!value && <LoadingView />}
            {value?.length === 0 && <EmptyState icon={IconBalance} message="Satışçıya yazılmış fark yok." />}
            {[...groups].map(([seller, quotes]) => (
              <Card key={seller}>
                <div className={styles.head}>
                  <h2>{sellerName(quotes[0]!, business)}</h2>
                  <b>{formatLira(sumOfDifferences(quotes))}</b>
                </div>
                <AlignedRows>
                  {quotes.map((quote) => (
                    <DifferenceLine key={quote.id} quote={quote} />
                  ))}
                </AlignedRows>
              </Card>
            ))}
          </PageColumn>
        </PageWidthBox>
      )}
    </>
  );
}

/**
 * The card passes the first quote of its group, so where `yapan` has to serve as the name, its
 * spelling on that quote heads the whole card.
 */
function sellerName(
  { hazirlayanUid: uid, yapan }: QuoteRecord,
  { id, ekip, yetkiliAdi }: UserRecord,
): string {
  // The owner's uid is the id of the business record itself, so he is recognised here, before the
  // team is searched.
  if (uid === id) return yetkiliAdi.trim() || 'Patron';
  // For a uid that the team no longer holds, the lookup gives undefined and the name stored on the
  // quote is used.
  return ekip[uid]?.ad || yapan || 'Bilinmiyor';
}

/**
 * With 1500 on a standing sale and 700 on a cancelled one, the card's head says 1500. It says 0
 * when no quote of the group counts, and the card is still drawn.
 */
const sumOfDifferences = (quotes: readonly QuoteRecord[]) =>
  sumOf(quotes.filter(countsAsDifference), ({ farkTutar }) => farkTutar);

function DifferenceLine({ quote }: { quote: QuoteRecord }) {
  // One answer drives both the note and the look of the amount, so the two can't disagree. The
  // amount itself is shown either way.
  const counts = countsAsDifference(quote);
  return (
    <ListRow
      title={joinNonBlankWithDot([quoteNumberLabel(quote), quote.musteriAd])}
      detail={joinNonBlankWithDot([
        formatDateLong(quote.tarih),
        counts ? '' : 'Satış iptal edildi · primden düşmez',
        quote.farkNotu,
        quote.farkYazan,
      ])}
      trailing={<RowAmount isCancelled={!counts}>{formatLira(quote.farkTutar)}</RowAmount>}
      onTap={() => pushScreen(quotePage, { quoteId: quote.id })}
    />
  );
}
