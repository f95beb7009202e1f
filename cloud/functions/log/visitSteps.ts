import { formatDate } from '#/kit/text/dates';
import { formatLira } from '#/kit/text/money';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import type { AppointmentRecord } from '#/model/appointment';
import { type JobRecord, jobTotal } from '#/model/job';
import { type Change, turnedInto } from '#cloud/functions/change';
import { type Step, withReason } from '#cloud/functions/log/step';

/** Sales meetings, surveys and jobs, from the appointment to the final check. */
export function visitSteps(change: Change<AppointmentRecord>): Step[] {
  const { before, after } = change;
  const { tur, musteriId, musteriAd, aciklama, iptalSebep, atananAd } = after;
  const kind = { is: 'İş', kesif: 'Keşif', gorusme: 'Görüşme' }[tur];
  const day = formatDate(after.zaman, 'd MMMM HH:mm');
  const steps: [olay: string, yazi: string][] = [];

  if (!before) steps.push(['yeni', joinNonBlankWithDot([`${kind} verildi`, atananAd, day])]);
  const state = turnedInto(change, 'durum');
  if (state === 'iptal') steps.push(['iptal', withReason(`${kind} iptal edildi`, iptalSebep)]);
  else if (state && before?.durum === 'iptal') steps.push(['yeniden', `${kind} yeniden açıldı · ${day}`]);
  else if (tur === 'gorusme') {
    const wasHeld = before?.durum === 'basladi';
    if ((state === 'basladi' || state === 'tamam') && !wasHeld) steps.push(['yapildi', 'Görüşme yapıldı']);
  } else {
    if (state === 'basladi') steps.push(['basladi', withReason(`${kind} başladı`, aciklama)]);
    if (state === 'tamam') steps.push(['bitti', withReason(`${kind} bitti`, aciklama)]);
  }

  if (turnedInto(change, 'atananUid') !== undefined) {
    const text = atananAd ? `${kind} verildi: ${atananAd}` : `${kind} kimsenin üzerinde değil`;
    steps.push(['atama', `${text} · ${day}`]);
  }
  if (before && before.zaman.getTime() !== after.zaman.getTime()) {
    steps.push(['gun', `${kind} günü değişti · ${day}`]);
  }
  const check = turnedInto(change, 'kontrol');
  if (check === 'tamam') steps.push(['kontrol', 'Son kontrol yapıldı']);
  if (check === 'eksik') steps.push(['eksik', 'Son kontrolde eksik bulundu']);
  if (turnedInto(change, 'tutar') === 'yok')
    steps.push(['ucretsiz', 'Müşteriden tutar alınmayacağı yazıldı']);

  const prefix = tur === 'gorusme' ? 'gorusme' : 'is';
  return steps.map(([olay, yazi]) => ({ olay: `${prefix}.${olay}`, yazi, musteriId, musteriAd }));
}

export function jobSteps({ before, after }: Change<JobRecord>): Step[] {
  const { musteriId, iptal, cari } = after;
  const kind = cari ? 'Borç' : 'İş kaydı';
  const amount = formatLira(jobTotal(after));
  if (!before) return [{ olay: 'is.kayit', yazi: `${kind} yazıldı · ${amount}`, musteriId }];
  const steps: Step[] = [];
  const earlier = formatLira(jobTotal(before));
  if (earlier !== amount) {
    steps.push({ olay: 'is.tutar', yazi: `${kind} tutarı ${earlier} → ${amount}`, musteriId });
  }
  if (iptal && !before.iptal) {
    steps.push({ olay: 'is.kayitIptal', yazi: withReason(`${kind} iptal edildi`, iptal.sebep), musteriId });
  }
  return steps;
}
