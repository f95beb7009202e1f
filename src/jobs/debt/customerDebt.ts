import { enteredAmount, formatLira } from '#/kit/text/money';
import { formatNumberTr } from '#/kit/text/numbers';
import { type JobRecord, job, jobTotal } from '#/model/job';

interface DebtForm {
  amountText: string;
  description: string;
  date: Date;
  paymentDay: Date | null;
}

interface DebtSource {
  /** Written earlier, changed now. */
  debt?: JobRecord | undefined;
  /** What a maintenance contract asks for. */
  prepared?: JobRecord | undefined;
}

export function formOfDebt({ debt, prepared }: DebtSource, now: Date): DebtForm {
  const source = debt ?? prepared;
  return {
    amountText: source ? formatNumberTr(jobTotal(source)) : '',
    description: source?.not ?? '',
    date: debt?.tarih ?? now,
    paymentDay: debt?.odemeGunu ?? null,
  };
}

/** What keeps the debt from being saved. */
export function debtProblem({ amountText }: DebtForm, debt?: JobRecord): string | null {
  const amount = enteredAmount(amountText);
  if (amount < 1) return 'Borç tutarını yaz.';
  return debt && amount < debt.odenen
    ? `Bu borca ${formatLira(debt.odenen)} ödeme alınmış; tutar bundan az olamaz.`
    : null;
}

interface DebtKeys {
  id: string;
  customerId: string;
  now: Date;
}

/** A debt lies among the jobs, so that it is owed, paid and asked for like them. */
export function debtFromForm(form: DebtForm, debt: JobRecord | undefined, keys: DebtKeys): JobRecord {
  return {
    ...(debt ?? job.read(keys.id, {}, keys.now)),
    musteriId: keys.customerId,
    tarih: form.date,
    not: form.description.trim(),
    iscilik: enteredAmount(form.amountText),
    odemeGunu: form.paymentDay,
    cari: true,
  };
}
