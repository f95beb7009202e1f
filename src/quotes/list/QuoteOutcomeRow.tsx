import { useAppState } from '#/account/appState';
import { recordRetailSalePayment } from '#/cash/payment/recordQuoteOutcome';
import { ActionButton } from '#/kit/controls/ActionButton';
import { type MenuAction, MoreActionsMenu } from '#/kit/controls/MoreActionsMenu';
import { pushScreen } from '#/kit/pages/pageStack';
import { formatLira } from '#/kit/text/money';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { useNow } from '#/kit/useNow';
import { ListRow } from '#/kit/views/ListRow';
import { NameAvatar } from '#/kit/views/NameAvatar';
import { type QuoteRecord, quoteNetTotal, quoteNumberLabel } from '#/model/quote';
import { closeQuoteAsRejected } from '#/quotes/ending/closeQuoteAsRejected';
import { awaitsCustomersWord } from '#/quotes/followUp';
import { quotePage } from '#/quotes/pages';
import { postponeQuoteDecision } from '#/quotes/postponeQuoteDecision';
import { knownBeforeAsking } from '#/quotes/quoteStatus';
import { sendQuoteFollowUp } from '#/quotes/send/sendQuoteFollowUp';
import IconCancel from '~icons/ic/outline-cancel';
import IconCheck from '~icons/ic/outline-check-circle';
import IconWeek from '~icons/ic/round-date-range';
import IconSchedule from '~icons/ic/round-schedule';
import styles from './QuoteOutcomeRow.module.css';

/** A quote whose day has come: ask the customer, and write down what he said. */
export function QuoteOutcomeRow({ quote }: { quote: QuoteRecord }) {
  const session = useAppState();
  const { repository } = session;
  const now = useNow();
  const answers: MenuAction[] = [
    {
      label: 'Oldu',
      detail: 'Satış kaydedilir; ödemeyi şimdi ya da sonra alırsın.',
      icon: IconCheck,
      onSelected: () => recordRetailSalePayment(repository, quote),
    },
    {
      label: 'Olmadı',
      detail: 'Teklif reddedildi olarak kapanır.',
      icon: IconCancel,
      destructive: true,
      onSelected: () => closeQuoteAsRejected(repository, quote),
    },
    {
      label: '3 gün sonra sor',
      detail: 'Karar vermedi: dönüş günü 3 gün sonraya alınır.',
      icon: IconSchedule,
      onSelected: () => postponeQuoteDecision(repository, quote, 3),
    },
    {
      label: '1 hafta sonra sor',
      detail: 'Karar vermedi: dönüş günü 1 hafta sonraya alınır.',
      icon: IconWeek,
      onSelected: () => postponeQuoteDecision(repository, quote, 7),
    },
  ];
  return (
    <div className={styles.row}>
      <div className={styles.quote}>
        <ListRow
          isShort
          leading={<NameAvatar name={quote.musteriAd} radius={20} />}
          title={quote.musteriAd}
          detail={joinNonBlankWithDot([
            knownBeforeAsking(quote, now),
            quoteNumberLabel(quote),
            quote.aciklama.trim(),
            formatLira(quoteNetTotal(quote)),
          ])}
          onTap={() => pushScreen(quotePage, { quoteId: quote.id })}
        />
      </div>
      {awaitsCustomersWord(quote) && (
        <ActionButton className={styles.ask} onClick={() => sendQuoteFollowUp(session, quote)}>
          Sonucu sor
        </ActionButton>
      )}
      <MoreActionsMenu tooltip="Sonucu yaz" actions={answers} />
    </div>
  );
}
