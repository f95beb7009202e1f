/*
 * Shows one salesperson's month as a card: his figures, the sales and differences behind them, and
 * the steps open to the viewer. The card declares no state of its own; what it shows follows from
 * the month, the entries and the viewer's rights, so a written or cancelled commission appears
 * once the parent passes new data. Whether there is a payment, an entry in his account or neither
 * decides the heading, the label of the result and the buttons.
 */
import Button from '@mui/material/Button';
import { useAppState, useCurrentUser } from '#/account/appState';
import { ActionButton } from '#/kit/controls/ActionButton';
import { LabelledAction } from '#/kit/controls/LabelledAction';
import { Card } from '#/kit/frames/Card';
import { pushScreen } from '#/kit/pages/pageStack';
import { formatDayMonth } from '#/kit/text/dates';
import { formatLira } from '#/kit/text/money';
import type { MonthPeriod } from '#/kit/text/periods';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { FoldOut } from '#/kit/views/FoldOut';
import { ListRow } from '#/kit/views/ListRow';
import { RowAmount } from '#/kit/views/RowAmount';
import { StatusNote } from '#/kit/views/StatusNote';
import { payPlanLabel } from '#/model/payProfile';
import { type QuoteRecord, quoteNetTotal, quoteNumberLabel } from '#/model/quote';
import { mayPayStaffMember } from '#/model/rights';
import type { StaffMovementRecord } from '#/model/staffMovement';
import { cancelCommissionPayment, writeCommissionToAccount } from '#/payroll/commission/commissionActions';
import { commissionSummaryText, payableLabel } from '#/payroll/commission/commissionSummaryText';
import { haveSalesChanged, postedEntry } from '#/payroll/commission/monthEntry';
import { commissionFigures, type SalespersonMonth } from '#/payroll/commission/salespersonMonth';
import { messageStaffMember } from '#/payroll/messageStaffMember';
import { staffAccountPage } from '#/payroll/pages';
import { quotePage } from '#/quotes/pages';
import IconBlock from '~icons/ic/round-block';
import styles from './CommissionCard.module.css';

interface CommissionCardProps {
  month: SalespersonMonth;
  /**
   * Has to be the period that `month` was worked out for: both are handed on together to the
   * message and the actions, and nothing here compares them.
   */
  period: MonthPeriod;
  /** The month's entries of everybody. */
  entries: readonly StaffMovementRecord[];
}

export function CommissionCard({ month, period, entries }: CommissionCardProps) {
  const session = useAppState();
  const viewer = useCurrentUser();
  const { repository } = session;
  const { uid, sales, differences, payment, otherPay } = month;
  // Worked out anew at each render from the month alone, so the rows and the test for the button
  // below can't disagree.
  const figures = commissionFigures(month);
  // The list holds everybody's entries, so the uid is needed to find his; a match also brings the
  // button to his account.
  const entry = postedEntry(entries, 'satisPrimi', uid);
  // Either one closes the month. If both exist, the heading names the payment and leaves the entry
  // out, while the buttons for both can still appear.
  const isWritten = Boolean(payment || entry);
  // There must be something to write: a payable of 0 or less offers no button. At -300 the result
  // row reads 300 as the salesperson's debt, in the colour of owed sums, and the month stays
  // without a writing step.
  const isOpen = !isWritten && figures.payable > 0;
  // Depends on the viewer and the person together, so the same viewer may get the button on one
  // card and an explaining note on another. Cancelling a payment has its own condition: the viewer
  // must not be the person on the card.
  const mayWrite = mayPayStaffMember(viewer, uid);
  // The notes at the bottom go with the buttons: an open commission shows either the button or the
  // reason why the viewer can't write it. Another pay scheme adds a caution but doesn't block
  // writing. The hint about changed sales needs an entry as well as the right to write, because it
  // asks for that entry to be cancelled and written again.
  return (
    <Card>
      <div className={styles.head}>
        <h2>
          {month.name}
          {month.hasLeft && ' (ayrıldı)'}
        </h2>
        {payment ? (
          <StatusNote tone="tamam">
            Ödendi {formatDayMonth(payment.tarih)} · {formatLira(payment.tutar)}
          </StatusNote>
        ) : (
          entry && <StatusNote tone="tamam">Carisine yazıldı · {formatLira(entry.tutar)}</StatusNote>
        )}
      </div>
      <dl className={styles.figures}>
        <CommissionFigureRow label={`Satış · ${sales.length} iş`} value={formatLira(figures.sales)} />
        <CommissionFigureRow label="Prim" value={formatLira(figures.commission)} />
        {figures.differences > 0 && (
          <CommissionFigureRow label="Yazılan fark" value={`−${formatLira(figures.differences)}`} isOwed />
        )}
        <hr />
        <CommissionFigureRow
          label={figures.payable < 0 ? 'Satışçının borcu' : payableLabel(isWritten)}
          value={formatLira(Math.abs(figures.payable))}
          isResult
          isOwed={figures.payable < 0}
        />
      </dl>
      {sales.length + differences.length > 0 && (
        <FoldOut className={styles.jobs} title="İşler">
          {sales.map((quote) => (
            <QuoteLine
              key={quote.id}
              quote={quote}
              detail={`satış ${formatDayMonth(quote.sonucTarihi ?? quote.tarih)}`}
              amount={formatLira(quoteNetTotal(quote))}
            />
          ))}
          {differences.map((quote) => (
            <QuoteLine
              key={quote.id}
              quote={quote}
              detail={joinNonBlankWithDot(['fark', quote.farkNotu])}
              amount={`−${formatLira(quote.farkTutar)}`}
              isOwed
            />
          ))}
        </FoldOut>
      )}
      <div className={styles.actions}>
        <LabelledAction
          label="WhatsApp"
          onPressed={() =>
            messageStaffMember(
              session,
              uid,
              commissionSummaryText(month, { period, isWritten }, repository.business),
            )
          }
        />
        {isOpen && mayWrite && (
          <ActionButton
            variant="contained"
            onClick={() => writeCommissionToAccount(repository, month, period, entries)}
          >
            Carisine yaz
          </ActionButton>
        )}
        {entry && (
          <Button variant="outlined" onClick={() => pushScreen(staffAccountPage, { uid })}>
            Cari
          </Button>
        )}
        {payment && uid !== viewer.id && (
          <ActionButton
            variant="outlined"
            startIcon={<IconBlock />}
            onClick={() => cancelCommissionPayment(repository, month, period)}
          >
            Ödemeyi iptal et
          </ActionButton>
        )}
      </div>
      {isOpen && !mayWrite && <p className={styles.note}>Kendi primini yazamazsın; patron yazar.</p>}
      {isOpen && mayWrite && otherPay && (
        <p className={styles.note}>Ücret şekli "{payPlanLabel(otherPay)}": satış primi almıyorsa yazma.</p>
      )}
      {entry && haveSalesChanged(entry, month) && mayWrite && (
        <p className={styles.outdated}>Satışlar değişti. Carisindeki kaydı iptal edip yeniden yaz.</p>
      )}
    </Card>
  );
}

interface CommissionFigureRowProps {
  label: string;
  value: string;
  /**
   * Independent of `isOwed`: the result row of somebody in debt sets both, which styles the row
   * and its value separately.
   */
  isResult?: boolean;
  isOwed?: boolean;
}

/**
 * Renders a fragment of the card's definition list, so it belongs inside a `dl`.
 */
function CommissionFigureRow({ label, value, isResult = false, isOwed = false }: CommissionFigureRowProps) {
  return (
    <div className={isResult ? styles.result : styles.figure}>
      <dt>{label}</dt>
      <dd className={isOwed ? styles.owed : undefined}>{value}</dd>
    </div>
  );
}

/**
 * Detail and amount arrive as finished text because the two lists differ: a sale shows its day and
 * net total, a difference its note and `farkTutar` with a minus sign in front.
 */
interface QuoteLineProps {
  quote: QuoteRecord;
  detail: string;
  amount: string;
  isOwed?: boolean;
}

/**
 * Serves sales and differences alike, and a tap leads to the quote in both cases. A quote found in
 * both lists gets two lines, each with its own amount.
 */
function QuoteLine({ quote, detail, amount, isOwed = false }: QuoteLineProps) {
  return (
    <ListRow
      title={joinNonBlankWithDot([quoteNumberLabel(quote), quote.musteriAd])}
      detail={detail}
      trailing={<RowAmount color={isOwed ? 'var(--danger)' : undefined}>{amount}</RowAmount>}
      onTap={() => pushScreen(quotePage, { quoteId: quote.id })}
    />
  );
}
