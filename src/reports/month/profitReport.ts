import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { notACost } from '#/model/cashMovement';
import { isOutsideTurnover, type JobRecord } from '#/model/job';
import { paidWholesalersText } from '#/model/ledgerFigures';
import { missingCostText } from '#/model/quoteMaterialCost';
import { isSalesRepresentative, type UserRecord } from '#/model/user';
import { costVatNote } from '#/model/vat';
import type { ProfitReportFigures } from '#/reports/month/computeProfitFigures';

export interface ReportRow {
  label: string;
  amount: number;
}

/** "12 iş · 3 satış · 1 borç satırı": a debt that no month has earned isn't in the turnover below, nor here. */
export function workSummary(jobs: readonly Pick<JobRecord, 'cari' | 'not'>[], salesCount: number): string {
  const debts = jobs.filter((one) => one.cari && !isOutsideTurnover(one)).length;
  return joinNonBlankWithDot([
    `${jobs.filter(({ cari }) => !cari).length} iş`,
    salesCount > 0 ? `${salesCount} satış` : '',
    debts > 0 ? `${debts} borç satırı` : '',
  ]);
}

/** What the report says, on screen and on paper; they only write amounts differently. */
export function profitReport(
  figures: ProfitReportFigures,
  business: Pick<UserRecord, 'isletme' | 'rol' | 'fiyatKdv'>,
  formatMoney: (amount: number) => string,
) {
  const {
    turnover,
    materialCost,
    otherExpenses,
    purchases,
    refunds,
    notDeducted,
    soldOverCounter,
    missingCostLines,
    money,
  } = figures;
  const { collected, paidWholesalers, otherIncome, withStaff, expense } = money;
  const work: ReportRow[] = [
    {
      label: figures.hasSales ? 'Ciro (işler, satışlar ve veresiye)' : 'Ciro (işler ve veresiye)',
      amount: turnover,
    },
    { label: `Malzeme maliyeti${costVatNote(business.fiyatKdv, business)}`, amount: -materialCost },
    { label: 'Diğer giderler', amount: -otherExpenses },
  ];
  const cash: ReportRow[] = [
    { label: 'Tahsilat', amount: collected },
    ...(otherIncome > 0 ? [{ label: 'Diğer gelir', amount: otherIncome }] : []),
    ...staffCashRow(withStaff),
    { label: 'Giderler', amount: -expense },
  ];
  const untilUsed = business.isletme
    ? 'stoktaki malzeme, satılınca ya da işte kullanılınca düşer.'
    : 'malzeme, işe alış fiyatıyla yazılınca düşer.';
  const notes = [
    purchases >= 1 && `Mal alımı ${formatMoney(purchases)} kâra yazılmaz; ${untilUsed}`,
    refunds >= 1 &&
      `İade ${formatMoney(refunds)} kâra yazılmaz; iptal edilen işe alınan paranın geri verilmesi.`,
    notDeducted >= 1 && `Kasaya "${notACost}" diye yazılan ${formatMoney(notDeducted)} düşülmedi.`,
    // A team sells over the counter with a sale of its own.
    !business.isletme &&
      soldOverCounter >= 1 &&
      `Kasaya elle yazılan ürün satışı ${formatMoney(soldOverCounter)} kâra girmez; iş olarak yazarsan girer.`,
  ].filter((note) => note !== false);
  // A team's cards tell the price, and a representative writes no jobs.
  const whereToPrice =
    business.isletme || isSalesRepresentative(business)
      ? ''
      : ' Alış fiyatını işi düzenleyip kaleme yaz; hangisi olduğu "İş kârı"nda yazar. İmzalanan iş düzenlenemez.';
  const warnings = missingCostLines >= 1 ? [missingCostText(missingCostLines) + whereToPrice] : [];
  const cashNotes = paidWholesalers >= 1 ? [paidWholesalersText(formatMoney(paidWholesalers))] : [];
  return { work, notes, warnings, cash, cashNotes };
}

/** Below the figures, on screen and on paper. */
export const profitExplanation =
  'Kâr, yapılan işlerin tutarından malzeme alış fiyatı ve giderler düşülerek bulunur; kasaya yazılmayan vergi düşülmez. Net, gerçekten alınan ve ödenen paraya göredir';

/** Without it the rows wouldn't add up to the net, which is the cash desk's. */
function staffCashRow(withStaff: number): ReportRow[] {
  if (withStaff === 0) return [];
  const label = withStaff > 0 ? 'Ekipte, kasaya girmedi' : 'Ekipten, önceki aylardan';
  return [{ label, amount: -withStaff }];
}
