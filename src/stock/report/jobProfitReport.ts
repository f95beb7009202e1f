import { byId } from '#/data/streams';
import { formatDateDdMmYyyy, formatDayMonth } from '#/kit/text/dates';
import { formatLira } from '#/kit/text/money';
import { sumOf } from '#/kit/text/numbers';
import { compareDates } from '#/kit/text/order';
import { isNotBlank, joinNonBlankWithDot } from '#/kit/text/phrases';
import { type JobRecord, jobMaterialCost, jobTotal } from '#/model/job';
import type { JobCostEntry } from '#/model/jobCostEntry';
import { goodsAmong } from '#/model/lineItem';
import { type QuoteRecord, quoteNetTotal } from '#/model/quote';
import { missingCostText, unpricedLinesText } from '#/model/quoteMaterialCost';
import { type UserRecord, vatChoiceOf } from '#/model/user';
import { costBesidePrice, costVatNote } from '#/model/vat';
import type { StockReportResult } from '#/stock/report/stockReport';

type Firm = Pick<UserRecord, 'isletme' | 'rol' | 'fiyatKdv'>;

interface Work {
  customer: string;
  technician: string;
  day: Date | null;
  /** As it was entered. */
  cost: number;
  /** Whether its price holds VAT. */
  vatChoice: UserRecord['fiyatKdv'];
  /** Of its goods, those whose cost nobody knows. */
  missing: number;
  /** What it was sold for, as far as that is known. */
  sale?: number | undefined;
}

/** What the work of a team brought over the material that went into it. */
export function buildJobProfitReport(
  jobCosts: readonly JobCostEntry[],
  acceptedQuotes: readonly QuoteRecord[],
  business: Firm,
): StockReportResult {
  const quotes = byId(acceptedQuotes);
  // A sale may also have got a written job: the same material, and the same money.
  const sold = new Set(jobCosts.filter((cost) => !cost.isId).map((cost) => cost.teklifId));
  const work = jobCosts
    .filter((cost) => !cost.isId || !sold.has(cost.teklifId))
    .map((cost): Work => {
      const quote = quotes.get(cost.teklifId);
      return {
        customer: cost.musteriAd,
        technician: cost.ustaAd,
        day: cost.guncelleme,
        cost: cost.toplam,
        vatChoice: vatChoiceOf(quote ?? business, business),
        missing: cost.maliyetsiz,
        sale: quote && quoteNetTotal(quote),
      };
    });
  return profitReport(
    work,
    business,
    'ustanın işte kullandığı malzemeden (ortalama maliyet); satış teklifin toplamı. Teklifsiz işte yalnız maliyet görünür.',
  );
}

/** Who works alone writes what material costs into the job itself, and sold work becomes a job too. */
export function buildOwnJobProfitReport(
  jobs: readonly JobRecord[],
  nameOf: (customerId: string) => string,
  business: Firm,
): StockReportResult {
  const work = jobs
    .filter((one) => !one.iptal && !one.cari && jobTotal(one) > 0)
    .map(
      (one): Work => ({
        customer: one.musteriAd || nameOf(one.musteriId),
        technician: '',
        day: one.tarih,
        cost: jobMaterialCost(one),
        vatChoice: business.fiyatKdv,
        missing: goodsAmong(one.malzemeler).filter((line) => line.miktar > 0 && line.birimMaliyet < 1).length,
        sale: jobTotal(one),
      }),
    );
  return profitReport(work, business, 'işe yazdığın malzemeden (alış fiyatı); satış işin tutarı.');
}

function profitReport(work: readonly Work[], business: Firm, note: string): StockReportResult {
  const costName = `Malzeme maliyeti${costVatNote(business.fiyatKdv, business)}`;
  // Where no sale is known, no profit is shown that could be too high.
  const missing = sumOf(work, (one) => (one.sale === undefined ? 0 : one.missing));
  const latestFirst = [...work]
    .sort((a, b) => compareDates(b.day, a.day))
    .map((one) => ({ ...one, cost: costBesidePrice(one.cost, one.vatChoice, business) }));
  return {
    rows: latestFirst.map(({ customer, technician, day, cost, vatChoice, sale, missing }) => ({
      title: customer || 'İş',
      subtitle: joinNonBlankWithDot([
        technician,
        day ? formatDayMonth(day) : '',
        `malzeme${costVatNote(vatChoice, business)} ${formatLira(cost)}`,
        sale === undefined ? '' : `satış ${formatLira(sale)}`,
        unpricedLinesText(missing),
      ]),
      value: sale === undefined ? formatLira(cost) : `Kâr ${formatLira(sale - cost)}`,
    })),
    sheet: [
      ['Müşteri', 'Usta', 'Tarih', 'Satış', costName, 'Kâr'],
      ...latestFirst.map(({ customer, technician, day, cost, sale }) => [
        customer,
        technician,
        day ? formatDateDdMmYyyy(day) : '',
        sale ?? '',
        cost,
        sale === undefined ? '' : sale - cost,
      ]),
    ],
    note: [missingCostText(missing), `${costName} ${note}`].filter(isNotBlank).join(' '),
  };
}
