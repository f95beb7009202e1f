import Checkbox from '@mui/material/Checkbox';
import TextField from '@mui/material/TextField';
import type { ReactNode } from 'react';
import { useAppState, useCurrentUser } from '#/account/appState';
import { AmountField } from '#/kit/controls/AmountField';
import { Card } from '#/kit/frames/Card';
import { formatDayMonth } from '#/kit/text/dates';
import { formatLira } from '#/kit/text/money';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { Note } from '#/kit/views/Note';
import { mayPayStaffMember } from '#/model/rights';
import type { StaffMovementRecord } from '#/model/staffMovement';
import { cancelStaffEntry } from '#/payroll/actions/cancelStaffEntry';
import { commissionFigures, commissionSummaryLine } from '#/payroll/commission/salespersonMonth';
import { AccountNoticeCard } from '#/payroll/ledger/AccountNoticeCard';
import {
  isMonthEndPostingDue,
  type PayrollInput,
  payrollFieldTexts,
  salaryNote,
} from '#/payroll/posting/payrollEntries';
import {
  hasUnpaidPayrollItem,
  isSalaryOpen,
  openCommission,
  outdatedCommission,
  type PayrollRow,
  payrollRowDetail,
} from '#/payroll/posting/payrollRows';
import styles from './PayrollRowCard.module.css';

interface PayrollRowCardProps {
  row: PayrollRow;
  /** What was written for the month before. */
  salaryBefore: StaffMovementRecord | undefined;
  input: PayrollInput | undefined;
  onInput: (changes: PayrollInput) => void;
}

export function PayrollRowCard({ row, salaryBefore, input, onInput }: PayrollRowCardProps) {
  const { repository } = useAppState();
  const viewer = useCurrentUser();
  const mayPay = mayPayStaffMember(viewer, row.uid);
  const isOpen = hasUnpaidPayrollItem(row);
  const typed = payrollFieldTexts(row, input);
  const outdated = mayPay && outdatedCommission(row);
  const name = row.name || 'İsimsiz';

  function cancelCommission(entry: StaffMovementRecord) {
    // What was typed for it belongs to the former sales.
    onInput({ commission: undefined });
    return cancelStaffEntry(repository, entry);
  }

  return (
    <Card>
      <div className={styles.head}>
        <div className={styles.person}>
          <h2>{name}</h2>
          <small>{payrollRowDetail(row)}</small>
        </div>
        {isOpen && mayPay && (
          <Checkbox
            checked={isMonthEndPostingDue(viewer, row, input)}
            onChange={(_, isSelected) => onInput({ isSelected })}
            slotProps={{ input: { 'aria-label': `${name}: yaz` } }}
          />
        )}
      </div>
      <div className={styles.parts}>
        {isOpen && !mayPay && <Note>Kendi maaşını yazamazsın; patron yazar.</Note>}
        {row.postedSalary && <InfoLine label="Maaş">{postedEntryText(row.postedSalary)}</InfoLine>}
        {isSalaryOpen(row) && (
          <>
            <AmountField
              label="Maaş"
              value={typed.salary}
              onChange={(salary) => onInput({ salary })}
              disabled={!mayPay}
              hint={salaryNote(row, typed.salary, salaryBefore)}
            />
            <TextField
              label="Not (isteğe bağlı)"
              placeholder="Ör. 2 gün eksik, 6 saat mesai"
              autoComplete="off"
              value={typed.note}
              disabled={!mayPay}
              onChange={({ target }) => onInput({ note: target.value })}
              slotProps={{ htmlInput: { autoCapitalize: 'sentences', maxLength: 80 } }}
            />
          </>
        )}
        <CommissionPart
          row={row}
          typed={typed.commission}
          onTyped={(commission) => onInput({ commission })}
          disabled={!mayPay}
        />
        {outdated && (
          <AccountNoticeCard
            text="Satışlar değişti. Kaydı iptal edip yeniden yaz."
            yes="Kaydı iptal et"
            onAnswer={() => cancelCommission(outdated)}
          />
        )}
      </div>
    </Card>
  );
}

interface CommissionPartProps {
  row: PayrollRow;
  typed: string;
  onTyped: (commission: string) => void;
  disabled: boolean;
}

function CommissionPart({ row, typed, onTyped, disabled }: CommissionPartProps) {
  const info = (text: string) => <InfoLine label="Satış primi">{text}</InfoLine>;
  if (row.postedCommission) return info(postedEntryText(row.postedCommission));
  if (row.isOlderCommissionPaid) return info('Eski "Ödendi" düğmesiyle ödendi');
  const month = openCommission(row);
  if (!month) return null;
  const { sales, payable } = commissionFigures(month);
  if (payable > 0)
    return (
      <AmountField
        label="Satış primi"
        value={typed}
        onChange={onTyped}
        disabled={disabled}
        hint={commissionSummaryLine(month)}
      />
    );
  if (payable < 0) return info(`Fark primden büyük (${formatLira(payable)}); carisine yazılmaz`);
  return info(sales === 0 ? 'Bu ay satış yok' : 'Bu ayın satışından prim çıkmadı');
}

const postedEntryText = ({ tutar, giren, tarih }: StaffMovementRecord) =>
  joinNonBlankWithDot([`Yazıldı · ${formatLira(tutar)}`, giren, formatDayMonth(tarih)]);

function InfoLine({ label, children }: { label: string; children: ReactNode }) {
  return (
    <p className={styles.info}>
      <b>{label}</b>
      <span>{children}</span>
    </p>
  );
}
