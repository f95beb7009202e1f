/*
 * Puts one customer's account on the screen: the totals, the buttons for the paper and the
 * WhatsApp message, and the movements with the newest on top. The tiles, the rows and the balance
 * all come from one list of lines built from the books, so they cannot drift apart. While
 * isComplete is false the totals, the running balances, the notes and both buttons are held back,
 * because a balance over part of the movements would mislead.
 */
import Button from '@mui/material/Button';
import { useMemo } from 'react';
import { useBusiness } from '#/account/appState';
import { openCustomerStatementPdf } from '#/cash/statement/openCustomerStatementPdf';
import { StatementRow } from '#/cash/statement/StatementRow';
import {
  buildStatementLines,
  overpaymentNote,
  statementBalance,
  statementNote,
} from '#/cash/statement/statementLines';
import { balanceMessageText } from '#/cash/statement/statementMessages';
import type { CustomerBooks } from '#/data/customerBooks';
import { PageSubject } from '#/kit/frames/PageSubject';
import { RowList } from '#/kit/frames/RowList';
import { openWhatsAppChat } from '#/kit/outside/outside';
import { formatLira } from '#/kit/text/money';
import { sumOf } from '#/kit/text/numbers';
import { EmptyState } from '#/kit/views/EmptyState';
import { StatTileRow } from '#/kit/views/StatTileRow';
import { type CustomerRecord, customerDisplayName } from '#/model/customer';
import IconChat from '~icons/ic/outline-chat';
import IconPdf from '~icons/ic/outline-picture-as-pdf';
import IconReceipt from '~icons/ic/outline-receipt-long';
import styles from './AccountStatement.module.css';

interface AccountStatementProps {
  customer: CustomerRecord;
  books: CustomerBooks;
  isComplete: boolean;
}

export function AccountStatement({ customer, books, isComplete }: AccountStatementProps) {
  const business = useBusiness();
  // Sorting and adding up runs again when the books object is replaced; a change made inside the
  // same object would not be noticed.
  const lines = useMemo(() => buildStatementLines(books), [books]);
  const balance = statementBalance(lines);
  // The first entry is read again below: with no lines but a note on cancelled work, the empty
  // view says that nothing counts towards the balance, not that nothing was ever recorded.
  const notes = [statementNote(books, formatLira), overpaymentNote(books, balance)];
  const total = (kind: 'debt' | 'payment') => formatLira(sumOf(lines, (line) => line[kind]));
  // Takes the time at the tap, so a screen left open overnight still writes the right day.
  const tellBalance = () =>
    openWhatsAppChat(customer.tel, balanceMessageText(balance, { customer, business, now: new Date() }));

  // The rows are keyed from the oldest: of three lines the newest has key 3 and the oldest 1, so a
  // fourth on top leaves the other keys as they are.
  return (
    <div className={styles.statement}>
      <PageSubject>{customerDisplayName(customer)}</PageSubject>
      {isComplete ? (
        <StatTileRow
          tiles={[
            { value: total('debt'), label: 'Borç' },
            { value: total('payment'), label: 'Ödeme', tone: 'tamam' },
            { value: formatLira(balance), label: 'Bakiye', tone: balance >= 1 ? 'uyari' : undefined },
          ]}
        />
      ) : (
        <p role="status" className={styles.incomplete}>
          Bağlantı yok: yalnız bu telefondaki hareketler görünüyor. Bakiye, PDF ve mesaj bağlantı gelince
          açılır.
        </p>
      )}
      <div className={styles.actions}>
        <Button
          variant="contained"
          startIcon={<IconPdf />}
          disabled={lines.length === 0 || !isComplete}
          onClick={() => openCustomerStatementPdf({ customer, business, books })}
        >
          PDF paylaş
        </Button>
        <Button variant="outlined" startIcon={<IconChat />} disabled={!isComplete} onClick={tellBalance}>
          Bakiyeyi yaz
        </Button>
      </div>
      {lines.length > 0 ? (
        <RowList>
          {lines.toReversed().map((line, index) => (
            <StatementRow key={lines.length - index} line={line} showsBalance={isComplete} />
          ))}
        </RowList>
      ) : (
        <EmptyState
          icon={IconReceipt}
          message={notes[0] ? 'Bakiyeye giren hareket yok.' : 'Bu müşteride henüz hareket yok.'}
        />
      )}
      {isComplete && notes.map((note) => note && <p key={note}>{note}</p>)}
      <p>En yeni hareket üstte. Artı: borç, eksi: ödeme.</p>
    </div>
  );
}
