import Button from '@mui/material/Button';
import { useBusiness, useRights } from '#/account/appState';
import { customerPage } from '#/customers/pages';
import { IconAction } from '#/kit/controls/IconAction';
import { PageHeroHeader } from '#/kit/frames/PageHeroHeader';
import { TopBar } from '#/kit/frames/TopBar';
import { pushScreen } from '#/kit/pages/pageStack';
import { PdfPagesView } from '#/kit/pdf/PdfPagesView';
import { PdfPreviewWithSidePanel } from '#/kit/pdf/PdfPreviewWithSidePanel';
import { formatLira } from '#/kit/text/money';
import { useIsWideLayout } from '#/kit/useIsWideLayout';
import { useNow } from '#/kit/useNow';
import { StatusNote } from '#/kit/views/StatusNote';
import { type QuoteRecord, quoteNetTotal } from '#/model/quote';
import { openQuoteEditor } from '#/quotes/openQuoteEditor';
import { QuoteDecision } from '#/quotes/page/QuoteDecision';
import { QuoteInfoSections } from '#/quotes/page/QuoteInfoSections';
import { QuoteMenu } from '#/quotes/page/QuoteMenu';
import { QuoteStatePanel } from '#/quotes/page/QuoteStatePanel';
import {
  canEditQuote,
  quoteDetailTitle,
  quotePreparedLine,
  showsRemainingBalance,
} from '#/quotes/page/quotePageTexts';
import { useQuoteOnPage } from '#/quotes/page/useQuoteOnPage';
import { quoteStatusBadge } from '#/quotes/quoteStatus';
import IconEdit from '~icons/ic/outline-edit';
import IconPerson from '~icons/ic/outline-person';
import IconOpen from '~icons/ic/round-chevron-right';
import styles from './OpenQuote.module.css';

export function OpenQuote({ quote }: { quote: QuoteRecord }) {
  const page = useQuoteOnPage(quote);
  const business = useBusiness();
  const { canSell } = useRights();
  const isWide = useIsWideLayout();
  const { customer, awaitsDecision } = page;
  const status = quoteStatusBadge(quote, useNow(), showsRemainingBalance(business));
  const mayEdit = canEditQuote(quote, { customerIsKnown: customer !== undefined, maySell: canSell });
  const edit = () => customer && openQuoteEditor(customer, quote);
  // His page tells a customer who is still being looked for from one who is gone.
  const openQuoteCustomer = () => pushScreen(customerPage, { customerId: quote.musteriId });

  const total = formatLira(quoteNetTotal(quote));
  const badge = <StatusNote tone={status.tone}>{status.text}</StatusNote>;
  const preview = <PdfPagesView key={quote.id} load={page.loadPdf} />;
  const nextStep = awaitsDecision ? <QuoteDecision page={page} /> : <QuoteStatePanel page={page} />;

  if (isWide) {
    return (
      <>
        <PageHeroHeader
          maxWidth={1120}
          eyebrow={quoteDetailTitle(quote)}
          title={`${quote.musteriAd} · ${total}`}
          subtitle={quotePreparedLine(quote, business)}
          actions={
            <>
              <span className={styles.badge}>{badge}</span>
              <IconAction label="Müşterinin kartı" icon={IconPerson} onClick={openQuoteCustomer} />
              {mayEdit && (
                <Button variant="outlined" startIcon={<IconEdit />} onClick={edit}>
                  Düzenle
                </Button>
              )}
              <QuoteMenu quote={quote} />
            </>
          }
        />
        <PdfPreviewWithSidePanel
          preview={preview}
          side={
            <div className={styles.side}>
              {awaitsDecision && <h2 className={styles.heading}>Karar</h2>}
              <QuoteInfoSections page={page} />
              {nextStep}
            </div>
          }
        />
      </>
    );
  }
  return (
    <>
      <TopBar
        title={quoteDetailTitle(quote)}
        actions={
          <>
            {mayEdit && <IconAction label="Düzenle" icon={IconEdit} onClick={edit} />}
            <QuoteMenu quote={quote} />
          </>
        }
      />
      <div className={styles.top}>
        <div>
          <h2 className={styles.customer}>
            <button type="button" onClick={openQuoteCustomer}>
              {quote.musteriAd}
              <IconOpen aria-hidden />
            </button>
          </h2>
          <div className={styles.amount}>
            <b>{total}</b>
            {badge}
          </div>
        </div>
        <QuoteInfoSections page={page} />
      </div>
      {preview}
      <footer className={styles.bottom} data-bottom-bar>
        {nextStep}
      </footer>
    </>
  );
}
