import { useAppState } from '#/account/appState';
import { confirmCancelCashEntry } from '#/cash/cancel/confirmCancelCashEntry';
import { confirmCancelCollection } from '#/cash/cancel/confirmCancelCollection';
import { paymentPageOf, staffPaymentOf } from '#/cash/cancel/paymentBehind';
import {
  collectionRowTexts,
  groupLedgerRowsByDay,
  type LedgerEntry,
  ledgerDayLabel,
  movementRowTexts,
} from '#/cash/desk/ledgerRows';
import { customerPage } from '#/customers/pages';
import type { CashBook } from '#/data/cashQueries';
import { pushScreen } from '#/kit/pages/pageStack';
import { toneColors } from '#/kit/statusTone';
import { formatLira } from '#/kit/text/money';
import { EmptyState } from '#/kit/views/EmptyState';
import { LedgerEntryRow } from '#/kit/views/LedgerEntryRow';
import { Note } from '#/kit/views/Note';
import { StatTileRow } from '#/kit/views/StatTileRow';
import { ledgerFigures, paidWholesalersText } from '#/model/ledgerFigures';
import IconWallet from '~icons/ic/outline-account-balance-wallet';
import styles from './CashLedger.module.css';

interface CashLedgerProps {
  book: CashBook;
  now: Date;
}

/** A month's money: its sums, and every entry by day. */
export function CashLedger({ book, now }: CashLedgerProps) {
  const { collections, movements, isComplete } = book;
  const days = groupLedgerRowsByDay(collections, movements);
  const { collected, paidWholesalers, typedIncome, income, expense, net } = ledgerFigures(
    collections,
    movements,
  );
  return (
    <>
      {isComplete ? (
        <StatTileRow
          tiles={[
            { label: 'Gelir', value: formatLira(income), tone: 'tamam' },
            { label: 'Gider', value: formatLira(expense), ...(expense >= 1 && { tone: 'uyari' }) },
            { label: 'Net', value: `${net < 0 ? '−' : ''}${formatLira(Math.abs(net))}` },
          ]}
        />
      ) : (
        <p role="status" className={styles.incomplete} style={toneColors('uyari')}>
          Bağlantı yok: yalnız bu telefondaki hareketler görünüyor. Toplamlar bağlantı gelince açılır.
        </p>
      )}
      {isComplete && typedIncome >= 1 && (
        <Note>
          Gelir: iş tahsilatı {formatLira(collected)} · elle girilen {formatLira(typedIncome)}
        </Note>
      )}
      {isComplete && paidWholesalers >= 1 && <Note>{paidWholesalersText(formatLira(paidWholesalers))}</Note>}
      {isComplete && days.length === 0 && (
        <EmptyState
          icon={IconWallet}
          message="Bu dönemde hareket yok. İşte alınan ödemeler buraya otomatik yazılır."
        />
      )}
      {days.map(({ day, entries }) => (
        <section key={day.getTime()} aria-label={ledgerDayLabel(day, now)}>
          <h2 className={styles.day}>{ledgerDayLabel(day, now)}</h2>
          <div className={styles.card}>
            {entries.map((entry) => (
              <LedgerRow key={(entry.collection ?? entry.movement).id} entry={entry} />
            ))}
          </div>
        </section>
      ))}
      {days.length > 0 && (
        <Note>
          Yanlış girilen ödemeyi ya da elle girilen kaydı satırının menüsünden iptal et. Maaş, prim ve usta
          ödemesi kendi sayfasından iptal edilir.
        </Note>
      )}
    </>
  );
}

function LedgerRow({ entry: { collection, movement } }: { entry: LedgerEntry }) {
  const session = useAppState();
  if (collection) {
    const { musteriId, tutar, iptal, zimmetUid } = collection;
    return (
      <LedgerEntryRow
        {...collectionRowTexts(collection, session.business.value)}
        amount={tutar}
        isIncome
        isCancelled={iptal !== null}
        isUncounted={zimmetUid !== ''}
        onTap={musteriId ? () => pushScreen(customerPage, { customerId: musteriId }) : undefined}
        onCancel={iptal ? undefined : () => confirmCancelCollection(collection)}
      />
    );
  }
  const { gider, tutar, iptal, kaynak } = movement;
  const { isEmployee } = session.repository;
  // A tap on the others tells where they belong.
  const isCancelledHere =
    !staffPaymentOf(movement) && !paymentPageOf(movement) && !(kaynak === 'sayim' && isEmployee);
  const cancel = () => confirmCancelCashEntry(session, movement);
  return (
    <LedgerEntryRow
      {...movementRowTexts(movement)}
      amount={tutar}
      isIncome={!gider}
      isCancelled={iptal !== null}
      onTap={iptal ? undefined : cancel}
      onCancel={iptal || !isCancelledHere ? undefined : cancel}
    />
  );
}
