import { expect, test } from 'vitest';
import {
  hasNoteEdits,
  leadForm,
  leadFormProblems,
  leadWrites,
  meetingMessageText,
  meetingQuestion,
  noNoteEdits,
  shownNotes,
  withMeeting,
  withoutNote,
  withTypedNote,
} from '#/customers/leads/leadForm';
import { matchesLeadSearch, passesLeadFilter, sortLeads } from '#/customers/leads/leadList';
import { leadRowTexts } from '#/customers/leads/leadRowTexts';
import { professionNameSuggestions } from '#/customers/leads/ProfessionNameField';
import { momentAt } from '#/kit/text/calendar';
import { type LeadRecord, lead } from '#/model/lead';
import { now } from '#/model/samples.test.support';
import { union, without } from '#/model/writes';

const minutes = (count: number) => new Date(now.getTime() + count * 60_000);
const person = (id: string, more: Partial<LeadRecord> = {}): LeadRecord => ({
  ...lead.read(id, {}, now),
  ad: id,
  ...more,
});

test('the next meeting stands first, then who is to be called, each by what happened last', () => {
  const leads = [
    person('eski', { durum: 'musteri' }),
    person('olumsuz', { durum: 'olumsuz', guncelleme: minutes(-5) }),
    person('olumlu', { durum: 'olumlu', randevu: minutes(-61) }),
    person('aranacak', { olusturma: minutes(-90) }),
    person('sonAranan', { guncelleme: minutes(-10), olusturma: minutes(-900) }),
    person('yarin', { durum: 'olumlu', randevu: minutes(1440) }),
    person('suruyor', { durum: 'olumsuz', randevu: minutes(-30) }),
  ];
  const ids = sortLeads(leads, now).map(({ id }) => id);
  expect(ids).toEqual(['suruyor', 'yarin', 'sonAranan', 'aranacak', 'olumlu', 'olumsuz', 'eski']);
  const counted = (filter: Parameters<typeof passesLeadFilter>[1]) =>
    leads.filter((one) => passesLeadFilter(one, filter, now)).length;
  expect([counted('hepsi'), counted('randevulu'), counted('olumlu'), counted('olumsuz')]).toEqual([
    7, 2, 2, 2,
  ]);
});

test.each([
  ['  ŞUKRU ', true],
  ['şükrü öz klima', true],
  ['053212', true],
  ['0532 12', true],
  ['0532', false],
  ['053213', false],
  ['', true],
])('the search "%s" finds him, whose row shows 0532 123 45 67: %s', (typed, isFound) => {
  const one = person('x', { ad: 'Şükrü', soyad: 'Öz', meslek: 'Klima', tel: '532 123 45 67' });
  expect(matchesLeadSearch(one, typed)).toBe(isFound);
});

test('a row tells the next meeting and the last note', () => {
  const notlar = [{ tarih: minutes(-2000), yazi: 'Bir bakalım dedi' }];
  const row = leadRowTexts(person('', { randevu: minutes(270), tel: '5321234567', notlar }), now);
  expect(row).toMatchObject({
    name: 'İsimsiz',
    detail: '0532 123 45 67',
    meeting: 'Görüşme: Bugün · 30 Aralık Çarşamba · 14:30',
    note: '29 Aralık: Bir bakalım dedi',
  });
});

test('a new person needs a name and a number that can be called', () => {
  expect(leadFormProblems({ ...leadForm(undefined), ad: ' ', tel: '2121234567' })).toEqual({
    ad: 'Adını yaz.',
    tel: 'Geçerli bir telefon numarası yaz (Örn. 0532 123 45 67).',
  });
  expect(leadFormProblems({ ...leadForm(undefined), ad: 'Ali', tel: '5321234567' })).toEqual({});
});

test('two who call the same person keep each other’s notes and answers', () => {
  const [first, second] = ['İlk arama', 'Salı arayın'].map((yazi) => ({ tarih: minutes(-2000), yazi }));
  const stored = person('ali', { notlar: [second!, first!], durum: 'olumlu' });
  const form = { ...leadForm(stored), istek: 'Yıllık paket' };
  const typed = withoutNote({ ...noNoteEdits, typed: ' Salı tanıtım ' }, first!);
  expect(shownNotes(stored.notlar, withTypedNote(typed, now)).map(({ yazi }) => yazi)).toEqual([
    'Salı tanıtım',
    'Salı arayın',
  ]);
  const path = 'gorusmeler/ali';
  const added = { tarih: now, yazi: 'Salı tanıtım' };
  expect(leadWrites({ id: 'ali', form, notes: typed, stored, now })).toEqual([
    { path, update: { istek: 'Yıllık paket', notlar: union(added), guncelleme: now } },
    { path, update: { notlar: without(first) } },
  ]);
  const [created] = leadWrites({ id: 'ali', form, notes: typed, stored: undefined, now });
  expect(created).toMatchObject({ set: { notlar: [added], olusturma: now } });
  expect(
    [noNoteEdits, typed, withoutNote(withTypedNote(noNoteEdits, now), first!)].map(hasNoteEdits),
  ).toEqual([false, true, true]);
});

test('a meeting makes somebody who was to be called a likely user; a refusal stays', () => {
  const form = leadForm(undefined);
  expect(withMeeting(form, now)).toEqual({ randevu: now, durum: 'olumlu' });
  expect(withMeeting({ ...form, durum: 'olumsuz' }, now)).toEqual({ randevu: now });
  expect(meetingQuestion(null, now).initial).toEqual(momentAt(2026, 12, 31, 10));
  const moved = meetingQuestion(momentAt(2026, 12, 20, 15, 30), now);
  expect([moved.initial, moved.start]).toEqual([now, momentAt(2026, 12, 20, 15, 30)]);
  const message = (ad: string, soyad: string) => meetingMessageText({ ad, soyad }, now).split('\n')[0];
  expect([message('ali', 'öz'), message(' Ali ', ''), message('', '')]).toEqual([
    'Sayın Ali ÖZ,',
    'Sayın Ali,',
    'Sayın Müşterimiz,',
  ]);
});

test('trades are offered until one is chosen', () => {
  const offered = professionNameSuggestions('klim');
  expect(offered.length).toBeGreaterThan(0);
  expect(professionNameSuggestions(offered[0]!)).toEqual([]);
  expect(professionNameSuggestions(' ')).toEqual([]);
});
