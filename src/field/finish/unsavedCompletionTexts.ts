/*
 * Words a completion that the server didn't take, once briefly for the technician's card and once
 * in full for the office. Both texts draw on the same small helpers for the used material, the
 * answered checks and the name of the job, so they agree on what counts as present.
 */
import type { UnsavedCompletion } from '#/field/finish/unsavedCompletion';
import { formatDayMonthTime } from '#/kit/text/dates';
import { formatQuantityWithUnit } from '#/kit/text/numbers';
import { joinNonBlankWithDot, joinWithVe } from '#/kit/text/phrases';
import type { AppointmentRecord } from '#/model/appointment';
import { isAppointmentOpen, isUnderway } from '#/model/appointmentState';
import { checklistAnswerText } from '#/model/checklist';
import type { MaterialLine } from '#/model/materialLine';

/**
 * Deliveries come first, then the vehicle's lines. Nothing is added up: material used from both
 * appears twice.
 */
const usedLines = ({ kullanim, arac }: UnsavedCompletion): MaterialLine[] => [
  ...Object.values(kullanim).flat(),
  ...arac,
];
const answered = ({ kontrol }: UnsavedCompletion) => kontrol.filter(({ deger }) => deger.trim() !== '');
const whose = ({ musteriAd, isAdi }: UnsavedCompletion) =>
  joinNonBlankWithDot([musteriAd || 'Müşteri', isAdi]);

/** On the card: what became of the job, as it stands in his list, and what the phone still has. */
export function keptText(one: UnsavedCompletion, job: AppointmentRecord | undefined): string {
  // Not taken from him: the phone was full, say.
  if (job && isUnderway(job)) return `${whose(one)}. Bu iş hâlâ sende; "Yeniden dene"ye bas.`;
  // Reached only when the job isn't underway, so the order of these two questions decides which
  // text an open job gets.
  if (job && isAppointmentOpen(job))
    return `${whose(one)}. Ofis bu işi sana geri verdi; "Yeniden dene"ye bas.`;
  if (job?.durum === 'tamam') return `${whose(one)}. Bu iş bu arada tamamlandı; telefondaki kayıt eski.`;
  // Empty parts become '' and are filtered out, so a completion with a signature and three photos
  // names just those two. From here on the job is missing from his list or in none of the states
  // above.
  const kept = [
    one.imza && 'imza',
    one.fotolar.length > 0 ? `${one.fotolar.length} fotoğraf` : '',
    answered(one).length > 0 ? 'kontrol listesi' : '',
    usedLines(one).length > 0 ? 'kullandığın malzeme' : '',
  ].filter((part) => part !== '');
  // With nothing kept the joined text is empty, and the general word stands in so that the
  // sentence still has a subject.
  return `${whose(one)}. Bu iş artık sende değil; ${joinWithVe(kept) || 'yazdıkların'} kaybolmadı.`;
}

/** The whole account, for the office that has nothing else of this job. */
export function unsavedCompletionShareText(one: UnsavedCompletion, technician: string): string {
  const { tarih, fotolar, kanitGonderildi, imza, imzaAd, cihazlar } = one;
  // Both endings follow the number of photos in the list below and are left out when there are
  // none.
  const photos = kanitGonderildi
    ? 'fotoğraf işin geçmişinde kanıt olarak duruyor.'
    : 'fotoğraf telefonumda; gönderilince işin kaydına bakın.';
  const used = usedLines(one).map(
    ({ ad, birim, miktar }) => `${ad} ${formatQuantityWithUnit(birim, miktar)}`,
  );
  // Parts that are empty add no line at all, because each is spread from an empty list; the first
  // four lines are always there.
  return [
    `Kaydedilemeyen iş · ${technician}`,
    whose(one),
    `Bitirdiğim an: ${formatDayMonthTime(tarih)}`,
    'Uygulama bitirişi kaydedemedi (iş bende görünmüyor).',
    ...(fotolar.length > 0 ? [`${fotolar.length} ${photos}`] : []),
    ...(imza ? [`Müşteri imzası alındı${imzaAd && ` (${imzaAd})`}.`] : []),
    ...answered(one).map((answer) => `${answer.baslik}: ${checklistAnswerText(answer)}`),
    ...(used.length > 0 ? [`Kullandığım malzeme: ${used.join(', ')}`] : []),
    ...(cihazlar.length > 0 ? [`Takılan cihaz: ${cihazlar.join(', ')}`] : []),
  ].join('\n');
}
