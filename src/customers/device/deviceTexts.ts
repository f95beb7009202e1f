import type { StatusTone } from '#/kit/statusTone';
import { daysBetween } from '#/kit/text/calendar';
import { formatDateLong, shortDateNearNow } from '#/kit/text/dates';
import { formatMonthsPeriod } from '#/kit/text/durations';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { toLowerCaseTr } from '#/kit/text/turkish';
import { type CustomerDeviceRecord, nextMaintenanceDate } from '#/model/device';

/** How far the next maintenance is; from 30 days on it asks for attention. */
export function deviceMaintenanceStatus(
  device: CustomerDeviceRecord,
  now: Date,
): { text: string; tone: StatusTone } {
  const next = nextMaintenanceDate(device);
  if (!next) return { text: 'Bakım takibi yok', tone: 'sonuk' };
  const { bekletBitis } = device;
  if (bekletBitis && bekletBitis > now && next <= now) return { text: 'Hatırlatıldı', tone: 'sonuk' };
  const days = daysBetween(next, now);
  if (days < 0) return { text: `Bakım ${-days} gün geçti`, tone: 'uyari' };
  if (days === 0) return { text: 'Bakım bugün', tone: 'uyari' };
  if (days === 1) return { text: 'Bakım yarın', tone: 'uyari' };
  return days > 30
    ? { text: `Bakım ${shortDateNearNow(next, now)}`, tone: 'tamam' }
    : { text: `Bakım ${days} gün sonra`, tone: 'uyari' };
}

export const maintenanceRhythm = (months: number) =>
  months > 0 ? `bakım ${toLowerCaseTr(formatMonthsPeriod(months))}da bir` : '';

export function deviceFactsLine(device: CustomerDeviceRecord): string {
  const { konum, model, seriNo, bakimAy, ureticiGarantiBitis, firmaGarantiBitis } = device;
  return joinNonBlankWithDot([
    konum,
    model && `model ${model}`,
    seriNo && `seri no ${seriNo}`,
    maintenanceRhythm(bakimAy),
    ureticiGarantiBitis ? `üretici garantisi ${formatDateLong(ureticiGarantiBitis)}` : '',
    firmaGarantiBitis ? `firma garantisi ${formatDateLong(firmaGarantiBitis)}` : '',
  ]);
}
