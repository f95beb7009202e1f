import { compareDates } from '#/kit/text/order';
import { digitsOf, searchedDigits } from '#/kit/text/phones';
import { foldForSearch } from '#/kit/text/turkish';
import { hasUpcomingMeeting, type LeadRecord, leadStates } from '#/model/lead';

export type LeadFilter = 'hepsi' | 'randevulu' | LeadRecord['durum'];

export const leadFilters: { key: LeadFilter; label: string }[] = [
  { key: 'hepsi', label: 'Tümü' },
  { key: 'randevulu', label: 'Randevulu' },
  ...leadStates,
];

export function passesLeadFilter(lead: LeadRecord, filter: LeadFilter, now: Date): boolean {
  if (filter === 'hepsi') return true;
  return filter === 'randevulu' ? hasUpcomingMeeting(lead, now) : lead.durum === filter;
}

const groupOf = { aranacak: 1, olumlu: 2, olumsuz: 3, musteri: 3 };

/** The next meeting stands first, then who is still to be called; within a group whoever was last spoken to. */
export function sortLeads(leads: readonly LeadRecord[], now: Date): LeadRecord[] {
  const group = (lead: LeadRecord) => (hasUpcomingMeeting(lead, now) ? 0 : groupOf[lead.durum]);
  const lastActivity = (lead: LeadRecord) => lead.guncelleme ?? lead.olusturma;
  return leads.toSorted(
    (a, b) =>
      group(a) - group(b) ||
      (group(a) === 0 ? compareDates(a.randevu, b.randevu) : compareDates(lastActivity(b), lastActivity(a))),
  );
}

/** By words, or by six and more digits of the phone number: fewer are in too many numbers. */
export function matchesLeadSearch(lead: LeadRecord, typed: string): boolean {
  const search = foldForSearch(typed.trim());
  if (foldForSearch([lead.ad, lead.soyad, lead.meslek, lead.istek].join(' ')).includes(search)) return true;
  const digits = digitsOf(search);
  return digits.length >= 6 && searchedDigits(lead.tel).includes(digits);
}
