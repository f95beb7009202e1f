import { useState } from 'react';
import { useBusiness, useRights } from '#/account/appState';
import { useQuery } from '#/account/useQuery';
import { watchAppointment } from '#/data/appointmentQueries';
import { formatLira } from '#/kit/text/money';
import { useNow } from '#/kit/useNow';
import { type QuoteRecord, quoteNetTotal } from '#/model/quote';
import { quoteOpenBalance, quoteOverpaid } from '#/model/quoteBalance';
import { isSalesRepresentative } from '#/model/user';
import { LineLossNotice } from '#/quotes/lines/LineLossNotice';
import { QuoteMarginNotice } from '#/quotes/lines/QuoteMarginNotice';
import { CustomerLinkCard } from '#/quotes/page/CustomerLinkCard';
import { HomeSaleContractCard } from '#/quotes/page/HomeSaleContractCard';
import { ProfitRevealRow } from '#/quotes/page/ProfitRevealRow';
import { QuoteApprovalBanner } from '#/quotes/page/QuoteApprovalBanner';
import { quoteAppointmentText } from '#/quotes/page/quotePageTexts';
import type { QuoteOnPage } from '#/quotes/page/useQuoteOnPage';
import IconEvent from '~icons/ic/round-event';
import styles from './QuoteInfoSections.module.css';

/** What stands beside the document itself: approval, profit, the customer's answer, the visit. */
export function QuoteInfoSections({ page }: { page: QuoteOnPage }) {
  const { quote, customer, link, awaitsDecision } = page;
  const business = useBusiness();
  const { approvesQuotes, seesCosts } = useRights();
  // Whoever decides has to know what is earned; otherwise the customer may be looking on.
  const [showsProfit, setShowsProfit] = useState(awaitsDecision);
  return (
    <div className={styles.sections}>
      {business.isletme && approvesQuotes && !seesCosts && (
        <>
          <LineLossNotice lines={quote.malzemeler} />
          <QuoteMarginNotice
            quoteId={quote.id}
            amount={quoteNetTotal(quote)}
            lossText="Teklif alış fiyatının altında"
          />
        </>
      )}
      {seesCosts && <ProfitRevealRow quote={quote} shown={showsProfit} onToggle={setShowsProfit} />}
      {business.isletme && <QuoteApprovalBanner quote={quote} />}
      <CustomerLinkCard quote={quote} link={link} />
      {quote.isyeriDisi && <HomeSaleContractCard quote={quote} customer={customer} />}
      {quoteOverpaid(quote) > 0 ? (
        <b style={{ color: 'var(--accent)' }}>
          Alınan {formatLira(quote.odenen)} · {formatLira(quoteOverpaid(quote))} fazla ödendi
        </b>
      ) : (
        isSalesRepresentative(business) && quote.durum === 'kabul' && <RepresentativeSaleLine quote={quote} />
      )}
      {quote.randevuId && <QuoteAppointmentRow key={quote.randevuId} appointmentId={quote.randevuId} />}
    </div>
  );
}

function RepresentativeSaleLine({ quote }: { quote: QuoteRecord }) {
  const open = quoteOpenBalance(quote);
  const taken = formatLira(quote.odenen);
  return (
    <b style={{ color: open > 0 ? 'var(--accent)' : 'var(--done)' }}>
      {open > 0
        ? `Satış · alınan ${taken} · kalan ${formatLira(open)}`
        : `Satış · ödemenin tamamı alındı (${taken})`}
    </b>
  );
}

function QuoteAppointmentRow({ appointmentId }: { appointmentId: string }) {
  const { value } = useQuery(watchAppointment, appointmentId);
  const around = { today: useNow(), business: useBusiness() };
  return (
    <div className={styles.appointment}>
      <IconEvent aria-hidden />
      {quoteAppointmentText(value, around)}
    </div>
  );
}
