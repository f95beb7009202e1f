import type { HomeCard, HomeCardKind } from '#/app/attention/homeCard';
import { relativeDayAndTime } from '#/kit/text/dates';
import { sumOf } from '#/kit/text/numbers';
import { joinNonBlankWithDot, joinWithVe, upperFirstUnlessName } from '#/kit/text/phrases';
import type { AppointmentRecord } from '#/model/appointment';
import { overdueAppointmentLabel } from '#/model/appointmentState';
import type { Department } from '#/model/departments';
import { officeDuties } from '#/model/rights';
import type { WorkPipelineStage } from '#/model/workPipeline';

/** "Onayını bekleyen 2 teklif ve ilgilenmen gereken 3 konu var." */
export function waitingForYouSentence(quotes: number, subjects: number): string {
  const waiting = [
    ...(quotes > 0 ? [`onayını bekleyen ${quotes} teklif`] : []),
    ...(subjects > 0 ? [`ilgilenmen gereken ${subjects} konu`] : []),
  ];
  if (waiting.length === 0) return 'Senden bekleyen bir şey yok.';
  return `${upperFirstUnlessName(joinWithVe(waiting))} var.`;
}

/** How much open work lies in each stage. What technicians earn is no work that waits. */
export const summarizeTaskGroups = (stages: readonly WorkPipelineStage[]) =>
  stages
    .filter(({ key }) => key !== 'hakedis')
    .map(({ key, title, items }) => ({
      key,
      label: key === 'onay' ? 'Onay' : title,
      count: items.length,
      amount: sumOf(items, (item) => item.amount ?? 0),
    }));

/** Who sees to what, where the business has somebody for it. All other kinds are the owner's own. */
const departmentsOf: { [kind in HomeCardKind]?: readonly Department[] } = {
  gecikti: officeDuties,
  suresiAsti: officeDuties,
  soz: officeDuties,
  isBaslangici: officeDuties,
  kesif: officeDuties,
  eksik: ['usta'],
  teslim: ['usta'],
  kontrol: ['mudur', 'muhendis'],
  tutar: [...officeDuties, 'muhasebe'],
  talep: ['depo'],
  duzeltme: ['depo'],
  stok: ['depo'],
  fatura: ['muhasebe'],
  nakit: ['muhasebe'],
  iade: ['muhasebe'],
  alacak: ['muhasebe'],
  gider: ['muhasebe'],
};

export function splitWithTeam(cards: readonly HomeCard[], staffDepartments: ReadonlySet<string>) {
  const isOfTeam = ({ kind, departments = departmentsOf[kind] ?? [] }: HomeCard) =>
    departments.some((department) => staffDepartments.has(department));
  return { mine: cards.filter((card) => !isOfTeam(card)), team: cards.filter(isOfTeam) };
}

export const carriedOverTitle = (jobs: readonly unknown[]) => `Geçmişten açık kalan ${jobs.length} iş`;

/** "Ece Öz · Dün 10:00 · Başlanmadı; Can Er · Salı 09:00 · Atanmadı ve 1 iş daha" */
export function carriedOverSummary(jobs: readonly AppointmentRecord[], now: Date): string {
  const first = jobs
    .slice(0, 2)
    .map((one) =>
      joinNonBlankWithDot([
        one.musteriAd.trim() || 'Müşteri',
        relativeDayAndTime(one.zaman, now),
        overdueAppointmentLabel(one, true).text,
      ]),
    );
  const more = jobs.length > 2 ? ` ve ${jobs.length - 2} iş daha` : '';
  return first.join('; ') + more;
}

/** What the team sees to, in one line. */
export function teamGroupSummary(
  cards: readonly HomeCard[],
  carriedOver: readonly AppointmentRecord[],
): string {
  const subjects = cards.map((card) => card.summary);
  if (carriedOver.length > 0) subjects.unshift(carriedOverTitle(carriedOver));
  const more = subjects.length > 3 ? `${subjects.length - 3} konu daha` : '';
  return joinNonBlankWithDot([...subjects.slice(0, 3), more]);
}

const buttonLabels: { [kind in HomeCardKind]?: readonly [one: string, several: string] } = {
  eksik: ['Eksiği gör', 'Eksikleri gör'],
  kontrol: ['Kontrol et', 'Kontrole git'],
  tutar: ['Tutarı yaz', 'İşleri gör'],
  talep: ['Talebi gör', 'Talepleri gör'],
  teslim: ['Teslimi gör', 'Teslimleri gör'],
  duzeltme: ['Düzeltmeyi gör', 'Düzeltmeleri gör'],
  fatura: ['Satışı aç', 'Satışları gör'],
  alacak: ['Alacaklara git', 'Alacaklara git'],
  gider: ['Ödendi mi?', 'Kasaya git'],
  stok: ['Stoğa git', 'Stoğa git'],
  sayim: ['Sayıma bak', 'Sayımlara bak'],
  satinAlma: ['Satın almaya bak', 'Satın almaya git'],
  belge: ['Belgeye bak', 'Belgelere git'],
};

/** Below its summary: a total, or whose records they are. */
export const attentionDetail = ({ detail, lines }: HomeCard) =>
  detail || [...new Set(lines.map(({ title }) => title))].slice(0, 3).join(' · ');

/** A single record is opened itself, several where they stand together. */
export function attentionButton({ kind, lines, onTap }: HomeCard) {
  const isOne = lines.length === 1;
  const ofFirst = lines[0]?.onTap;
  const run = isOne ? (ofFirst ?? onTap) : (onTap ?? ofFirst);
  return run && { label: buttonLabels[kind]?.[isOne ? 0 : 1] ?? 'Aç', run };
}
