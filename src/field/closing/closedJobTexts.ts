import { formatDateLong } from '#/kit/text/dates';
import { formatMonthsPeriod } from '#/kit/text/durations';
import { formatLira } from '#/kit/text/money';
import { type JobRecord, jobTotal, warrantyEndDate } from '#/model/job';

export interface ClosedJobLine {
  about: 'payment' | 'warranty' | 'form';
  title: string;
  subtitle: string;
  /** Still to be done. */
  badge?: string;
}

/** What came of a job: the money, the warranty, the service form. */
export function closedJobLines(job: JobRecord, formWasSent: boolean): ClosedJobLine[] {
  const lines: ClosedJobLine[] = [{ about: 'payment', ...paymentTexts(jobTotal(job), job.odenen) }];
  const warrantyEnd = warrantyEndDate(job);
  if (warrantyEnd) {
    lines.push({
      about: 'warranty',
      title: `${formatMonthsPeriod(job.garantiAy)} garanti`,
      subtitle: `${dateWithDative(warrantyEnd)} kadar`,
    });
  }
  if (job.formNo) {
    lines.push({
      about: 'form',
      title: `Form No ${job.formNo}${job.imza ? ' imzalı' : ''}`,
      subtitle: formWasSent ? 'Müşteriye gönderildi' : 'Müşteriye gönderilmedi',
      ...(!formWasSent && { badge: 'Gönderilmedi' }),
    });
  }
  return lines;
}

function paymentTexts(total: number, received: number) {
  if (total <= 0) return { title: 'Ücret yazılmadı', subtitle: 'İş ücretsiz kapandı.' };
  const left = total - received;
  return {
    title: received < 1 ? 'Ödeme alınmadı' : `${formatLira(received)} alındı`,
    subtitle: left < 1 ? 'Borç kalmadı' : `${formatLira(left)} borç kaldı; sonra "Ödeme al"`,
  };
}

/** "30 Aralık 2027'ye": the ending follows the last word of the spoken year. */
function dateWithDative(date: Date): string {
  const text = formatDateLong(date);
  const year = Number(text.slice(-4));
  return `${text}'${ones[year % 10] || tens[Math.trunc(year / 10) % 10]}`;
}
const ones = ['', 'e', 'ye', 'e', 'e', 'e', 'ya', 'ye', 'e', 'a'];
const tens = ['e', 'a', 'ye', 'a', 'a', 'ye', 'a', 'e', 'e', 'a'];
