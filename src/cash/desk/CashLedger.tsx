import { useAppState } from '#/account/appState';
import { confirmCancelCashEntry } from '#/cash/cancel/confirmCancelCashEntry';
import { confirmCancelCollection } from '#/cash/cancel/confirmCancelCollection';
import {
  collectionRowTexts,
  groupLedgerRowsByDay,
  type LedgerEntry,
  ledgerDayLabel,
  ledgerFigures,
  movementRowTexts,
} from '#/cash/desk/ledgerRows';
import { customerPage } from '#/customers/pages';
import { pushScreen } from '#/kit/pages/pageStack';
import { formatLira } from '#/kit/text/money';
import { EmptyState } from '#/kit/views/EmptyState';
import { LedgerEntryRow } from '#/kit/views/LedgerEntryRow';
import { StatTileRow } from '#/kit/views/StatTileRow';
import type { CashMovementRecord } from '#/model/cashMovement';
import type { CollectionRecord } from '#/model/collection';
import IconWallet from '~icons/ic/outline-account-balance-wallet';
import styles from './CashLedger.module.css';

interface CashLedgerProps {
  collections: readonly CollectionRecord[];
  movements: readonly CashMovementRecord[];
  now: Date;
}

/** A month's money: its sums, and every entry by day. */
export function CashLedger({ collections, movements, now }: CashLedgerProps) {
  const days = groupLedgerRowsByDay(collections, movements);
  const { collected, typedIncome, income, expense, net } = ledgerFigures(collections, movements);
  return (
    <>
      <StatTileRow
        tiles={[
          { label: 'Gelir', value: formatLira(income), tone: 'tamam' },
          { label: 'Gider', value: formatLira(expense), ...(expense >= 1 && { tone: 'uyari' }) },
          { label: 'Net', value: `${net < 0 ? '−' : ''}${formatLira(Math.abs(net))}` },
        ]}
      />
      {typedIncome >= 1 && (
        <p className={styles.note}>
          Gelir: iş tahsilatı {formatLira(collected)} · elle girilen {formatLira(typedIncome)}
        </p>
      )}
      {days.length === 0 && (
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
        <p className={styles.note}>
          Yanlış girilen ödemeyi ya da elle girilen kaydı satırdaki "⋯"den iptal et.
        </p>
      )}
    </>
  );
}

function LedgerRow({ entry: { collection, movement } }: { entry: LedgerEntry }) {
  const { repository, recurringExpenses } = useAppState();
  if (collection) {
    const { musteriId, tutar, iptal, zimmetUid } = collection;
    return (
      <LedgerEntryRow
        {...collectionRowTexts(collection)}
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
  const cancel = () => confirmCancelCashEntry(repository, movement, recurringExpenses.value ?? []);
  return (
    <LedgerEntryRow
      {...movementRowTexts(movement)}
      amount={tutar}
      isIncome={!gider}
      isCancelled={iptal !== null}
      onTap={iptal ? undefined : cancel}
      // A difference that was counted is explained, not cancelled.
      onCancel={iptal || kaynak === 'sayim' ? undefined : cancel}
    />
  );
}
