import { clamp } from '#/kit/text/clamp';
import { formatLira } from '#/kit/text/money';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { formatRate } from '#/model/commissionRule';
import {
  date,
  decimal,
  Field,
  oneOf,
  type RecordOf,
  record,
  text,
  truthUnlessDenied,
  whole,
  wholeOr,
  within,
} from '#/model/record';

export const paySchemes = [
  { key: 'maasli', label: 'Maaşlı', description: 'Her ay sabit maaş' },
  { key: 'isBasi', label: 'İş başı', description: 'Biten iş başına hak ediş' },
  { key: 'maasPrim', label: 'Maaş + satış primi', description: 'Maaş ve aylık satış primi' },
  { key: 'maasIsBasi', label: 'Maaş + iş başı', description: 'Maaş ve biten iş başına hak ediş' },
] as const;
export type PayScheme = (typeof paySchemes)[number]['key'];

const payDay = (day: number) => clamp(day, 1, 28);

/** How somebody is paid. Carries his uid, or "k_" and an id when he has no sign-in. */
export const payProfile = record({
  ad: text,
  /** Net, a month. */
  maas: whole,
  gun: new Field<number>((stored, now, document) => payDay(wholeOr(1).read(stored, now, document)), payDay),
  not: text,
  aktif: truthUnlessDenied,
  sekil: oneOf(
    paySchemes.map((scheme) => scheme.key),
    '',
  ).leftOutWhenEmpty,
  /** His own commission in percent; 0 takes that of the business. */
  primOrani: within(0, 100, decimal).leftOutWhenEmpty,
  /** Since when he is here; of people with a sign-in the team says it. */
  tarih: date.leftOutWhenEmpty,
});
export type StaffPayProfile = RecordOf<typeof payProfile>;

export const effectivePayScheme = ({
  sekil,
  maas,
}: Pick<StaffPayProfile, 'sekil' | 'maas'>): PayScheme | '' => sekil || (maas >= 1 ? 'maasli' : '');

export const isSalariedPayType = (scheme: string) => ['maasli', 'maasPrim', 'maasIsBasi'].includes(scheme);
export const isSalaryPlusCommission = (scheme: string) => scheme === 'maasPrim';
/** Also of somebody whose scheme nobody has chosen yet. */
export const hasPerJobPay = (scheme: string) => scheme !== 'maasli' && scheme !== 'maasPrim';
export const isSalaried = (profile: StaffPayProfile) => isSalariedPayType(effectivePayScheme(profile));

export const payPlanLabel = (scheme: string) =>
  paySchemes.find((one) => one.key === scheme)?.label ?? 'Ücret şekli seçilmedi';

/** "Maaş + satış primi · aylık net maaş 25.000 ₺ · satış primi %2,5" */
export function payArrangementSummary(profile: StaffPayProfile | undefined): string {
  const scheme = profile ? effectivePayScheme(profile) : '';
  if (!profile || !scheme) return payPlanLabel('');
  const { maas, primOrani } = profile;
  return joinNonBlankWithDot([
    payPlanLabel(scheme),
    isSalaried(profile) && maas > 0 ? `aylık net maaş ${formatLira(maas)}` : '',
    isSalaryPlusCommission(scheme) && primOrani > 0 ? `satış primi ${formatRate(primOrani)}` : '',
  ]);
}
