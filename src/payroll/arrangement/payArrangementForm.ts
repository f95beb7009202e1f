import { amountFieldText, enteredAmount } from '#/kit/text/money';
import { formatDecimalTr, parseQuantityText } from '#/kit/text/numbers';
import {
  effectivePayScheme,
  isSalariedPayType,
  isSalaryPlusCommission,
  type PayScheme,
  type StaffPayProfile,
} from '#/model/payProfile';

/** How somebody is paid, as it is typed. */
export interface PayArrangementForm {
  /** Only asked for people without a sign-in; all others have theirs from the team. */
  name: string;
  scheme: PayScheme | '';
  salary: string;
  payDay: number;
  commissionRate: string;
  worksHere: boolean;
}

export interface PayArrangementQuestion {
  id: string;
  name: string;
  stored?: StaffPayProfile | undefined;
  /** Of sales staff: a salary with commission is proposed. */
  sells?: boolean;
  asksName?: boolean;
  /** Of somebody new without a sign-in. */
  cameOn?: Date;
}

export function payArrangementFormOf({ name, stored, sells }: PayArrangementQuestion): PayArrangementForm {
  return {
    name: stored?.ad ?? name,
    scheme: (stored && effectivePayScheme(stored)) || (sells ? 'maasPrim' : ''),
    salary: amountFieldText(stored?.maas ?? 0),
    payDay: stored?.gun ?? 1,
    commissionRate: stored?.primOrani ? formatDecimalTr(stored.primOrani) : '',
    worksHere: stored?.aktif ?? true,
  };
}

const rateOf = ({ commissionRate }: PayArrangementForm) => parseQuantityText(commissionRate) ?? 0;

/** Whether somebody will get something else than was agreed before, also for what isn't written yet. */
export function changesPay(form: PayArrangementForm, question: PayArrangementQuestion): boolean {
  if (!question.stored || !effectivePayScheme(question.stored)) return false;
  const before = payProfileOf(payArrangementFormOf(question), question);
  const after = payProfileOf(form, question);
  return (['sekil', 'maas', 'primOrani'] as const).some((key) => before[key] !== after[key]);
}

/** What has to be mended before it can be saved. */
export function validatePayArrangement(form: PayArrangementForm, asksName = false): string | undefined {
  if (!form.scheme) return 'Ücret şeklini seç.';
  if (asksName && form.name.trim() === '') return 'Adı yaz.';
  if (isSalariedPayType(form.scheme) && enteredAmount(form.salary) < 1) return 'Aylık net maaşı yaz.';
  const rate = rateOf(form);
  return rate < 0 || rate > 100 ? 'Oran 0 ile 100 arasında olmalı.' : undefined;
}

export function payProfileOf(
  form: PayArrangementForm,
  { id, name, stored, asksName, cameOn }: PayArrangementQuestion,
): StaffPayProfile {
  return {
    id,
    ad: asksName ? form.name.trim() : stored?.ad || name,
    maas: isSalariedPayType(form.scheme) ? enteredAmount(form.salary) : (stored?.maas ?? 0),
    gun: form.payDay,
    not: stored?.not ?? '',
    aktif: form.worksHere,
    sekil: form.scheme,
    primOrani: isSalaryPlusCommission(form.scheme) ? rateOf(form) : 0,
    tarih: stored?.tarih ?? cameOn ?? null,
  };
}
