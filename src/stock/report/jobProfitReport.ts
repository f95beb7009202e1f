import { byId } from '#/data/streams';
import { formatDateDdMmYyyy, formatDayMonth } from '#/kit/text/dates';
import { formatLira } from '#/kit/text/money';
import { compareDates } from '#/kit/text/order';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import type { JobCostEntry } from '#/model/jobCostEntry';
import { type QuoteRecord, quoteNetTotal } from '#/model/quote';
import type { StockReportResult } from '#/stock/report/stockReport';

/** What jobs brought over the material that went into them. */
export function buildJobProfitReport(
  jobCosts: readonly JobCostEntry[],
  acceptedQuotes: readonly QuoteRecord[],
): StockReportResult {
  const quotes = byId(acceptedQuotes);
  // A sale may also have got a written job: the same material, and the same money.
  const sold = new Set(jobCosts.filter((cost) => !cost.isId).map((cost) => cost.teklifId));
  const jobs = jobCosts
    .filter((cost) => !cost.isId || !sold.has(cost.teklifId))
    .sort((a, b) => compareDates(b.guncelleme, a.guncelleme))
    .map((cost) => {
      const quote = quotes.get(cost.teklifId);
      return { cost, sale: quote && quoteNetTotal(quote) };
    });
  return {
    rows: jobs.map(({ cost, sale }) => ({
      title: cost.musteriAd || 'İş',
      subtitle: joinNonBlankWithDot([
        cost.ustaAd,
        cost.guncelleme ? formatDayMonth(cost.guncelleme) : '',
        `malzeme ${formatLira(cost.toplam)}`,
        sale === undefined ? '' : `satış ${formatLira(sale)}`,
      ]),
      value: sale === undefined ? formatLira(cost.toplam) : `Kâr ${formatLira(sale - cost.toplam)}`,
    })),
    sheet: [
      ['Müşteri', 'Usta', 'Tarih', 'Satış', 'Malzeme maliyeti', 'Kâr'],
      ...jobs.map(({ cost, sale }) => [
        cost.musteriAd,
        cost.ustaAd,
        cost.guncelleme ? formatDateDdMmYyyy(cost.guncelleme) : '',
        sale ?? '',
        cost.toplam,
        sale === undefined ? '' : sale - cost.toplam,
      ]),
    ],
    note: 'Malzeme maliyeti ustanın işte kullandığı malzemeden (ortalama maliyet); satış teklifin toplamı. Teklifsiz işte yalnız maliyet görünür.',
  };
}
