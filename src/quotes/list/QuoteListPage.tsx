import Button from '@mui/material/Button';
import { useState } from 'react';
import { useBusiness, useRights } from '#/account/appState';
import { pickCustomer } from '#/customers/choice/pickCustomer';
import { PageScaffold } from '#/kit/frames/PageScaffold';
import { pushScreen } from '#/kit/pages/pageStack';
import { usePage } from '#/kit/pages/usePage';
import { EmptyState } from '#/kit/views/EmptyState';
import { LoadingView } from '#/kit/views/LoadingView';
import { ReadErrorView } from '#/kit/views/ReadErrorView';
import { businessDisplayName } from '#/model/user';
import { QuoteList } from '#/quotes/list/QuoteList';
import { openQuotesHeroText } from '#/quotes/list/quoteListFigures';
import { quoteEditorPage, retailSalePage } from '#/quotes/pages';
import { useQuotesAndSales } from '#/quotes/useQuotesAndSales';
import IconSale from '~icons/ic/outline-point-of-sale';
import IconQuote from '~icons/ic/outline-request-quote';
import IconAdd from '~icons/ic/round-add';

/** "Teklifler" */
export function QuoteListPage({ filter }: { filter?: string }) {
  const business = useBusiness();
  const { canSell } = useRights();
  const page = usePage();
  const { quotes, isWhole, error, retry } = useQuotesAndSales();
  const [chosenFilter, setChosenFilter] = useState(filter);

  async function writeQuote() {
    const customer = await pickCustomer();
    if (customer && page.isOpen()) pushScreen(quoteEditorPage, { customer });
  }

  async function sellGoods() {
    const customer = await pickCustomer();
    if (customer && page.isOpen()) pushScreen(retailSalePage, { customer });
  }

  return (
    <PageScaffold
      eyebrow={businessDisplayName(business)}
      title="Teklifler"
      subtitle={quotes?.length ? (isWhole ? openQuotesHeroText(quotes) : 'Yükleniyor…') : undefined}
      framed={false}
      extraActions={
        business.isletme &&
        canSell && (
          <Button variant="outlined" startIcon={<IconSale />} onClick={sellGoods}>
            Satış yap
          </Button>
        )
      }
      action={{ label: 'Yeni teklif', icon: IconAdd, onPressed: canSell ? writeQuote : undefined }}
    >
      {!quotes && (error ? <ReadErrorView title="Teklifler yüklenemedi" onRetry={retry} /> : <LoadingView />)}
      {quotes?.length === 0 && (
        <EmptyState
          icon={IconQuote}
          title="Henüz teklif yok"
          message={
            canSell
              ? "Müşteriye fiyat ver; teklif PDF olarak WhatsApp'tan gider, müşteri bağlantıdan onaylar."
              : 'Teklifleri satış ve planlama hazırlar; burada görür, ödemesini alırsın.'
          }
          action={
            canSell && (
              <Button variant="contained" startIcon={<IconAdd />} onClick={writeQuote}>
                İlk teklifini hazırla
              </Button>
            )
          }
        />
      )}
      {quotes && quotes.length > 0 && (
        <QuoteList
          quotes={quotes}
          isWhole={isWhole}
          chosenFilter={chosenFilter}
          onFilterChosen={setChosenFilter}
        />
      )}
    </PageScaffold>
  );
}
