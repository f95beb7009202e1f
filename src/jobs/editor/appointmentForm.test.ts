import { expect, test } from 'vitest';
import {
  type AppointmentForm,
  followedForm,
  isSameForm,
  openingForm,
  withOnlyDevice,
  withWhoIsOffered,
} from '#/jobs/editor/appointmentForm';
import { appointmentFromEditor } from '#/jobs/editor/appointmentFromEditor';
import { appointmentKindOptions, editorRights, suggestedWorkKinds } from '#/jobs/editor/editorRights';
import type { AppointmentEditorProps } from '#/jobs/pages';
import { appointment } from '#/model/appointment';
import { customer } from '#/model/customer';
import { device } from '#/model/device';
import { quote } from '#/model/quote';
import { user } from '#/model/user';
import type { Fields } from '#/model/writes';

const now = new Date('2026-12-30T09:00:00+03:00');
const day = (date: string) => new Date(`${date}T00:00:00+03:00`);
const ekip = {
  hasan: { ad: 'Hasan Çelik', departmanlar: ['usta'] },
  emre: { ad: 'Emre Kaya', departmanlar: ['usta'], durdu: true },
  burak: { ad: 'Burak Tan', departmanlar: ['satis'], randevuVerir: true },
};
const team = user.read('patron', { isletme: true, firmaAdi: 'Poyraz', ekip }, now);
const alone = user.read('patron', { firmaAdi: 'Poyraz' }, now);
const staff = (id: string, ...departmanlar: string[]) =>
  user.read(id, { rol: 'calisan', calisanAdi: id, departmanlar }, now);
const seller = staff('burak', 'satis');
const ece = customer.read('ece', { ad: 'Ece Öz', satisciUid: 'burak' }, now);
const sale = (fields: Fields) => quote.read('q', { no: 7, hazirlayanUid: 'burak', ...fields }, now);
const visit = (fields: Fields) => appointment.read('r', fields, now);

function open(props: Partial<AppointmentEditorProps>, { person = team, business = team } = {}) {
  const opened = { customer: ece, ...props };
  const planner = { person, business };
  const rights = editorRights(planner, { quote: opened.quote, appointment: opened.appointment });
  const form = openingForm(opened, planner, rights, now);
  return { ...form, kinds: appointmentKindOptions(rights, form.tur) };
}

test.each<[string, Partial<AppointmentEditorProps>, object]>([
  ['nothing but a customer', {}, { aciklama: '', day: day('2026-12-31'), sure: 60 }],
  ['a day that is due today', { initialDay: now }, { day: day('2026-12-31') }],
  ['a day that is due on Saturday', { initialDay: day('2027-01-02') }, { day: day('2027-01-02') }],
  [
    'a sale',
    { quote: sale({ malzemeler: [{ ad: 'Boru', miktar: 2.5, birim: 'metre', stokId: 'b' }] }) },
    {
      aciklama: 'Teklif T-0007',
      materials: [expect.objectContaining({ ad: 'Boru', miktar: 2.5, stokId: 'b' })],
    },
  ],
  [
    'a survey',
    {
      sourceVisit: visit({ aciklama: 'Keşif, Montaj, petek', atananUid: 'hasan', atananAd: 'Hasan Çelik' }),
    },
    { aciklama: 'Montaj, petek', assignee: { uid: 'hasan', name: 'Hasan Çelik' } },
  ],
  [
    'a device',
    { device: device.read('c', { tur: 'Klima' }, now) },
    { aciklama: 'Klima bakımı', cihazId: 'c' },
  ],
  ['a device of no kind', { device: device.read('c', {}, now) }, { aciklama: 'Bakım' }],
])('a new appointment from %s', (_, props, expected) => {
  expect(open(props)).toMatchObject(expected);
});

test.each([
  ['the owner of a team', {}, {}, ['is', 'gorusme']],
  ['the owner, at an old survey', { appointment: visit({ tur: 'kesif' }) }, {}, ['is', 'kesif', 'gorusme']],
  ['who works alone', {}, { person: alone, business: alone }, ['is', 'kesif']],
  ['a salesperson', {}, { person: seller }, ['gorusme']],
  ['a salesperson with his own sale', { quote: sale({ durum: 'kabul' }) }, { person: seller }, ['is']],
  ['who gives a sale its work day', { quote: sale({ durum: 'kabul' }) }, {}, ['is']],
  ['who changes sold work', { appointment: visit({ teklifId: 'q' }) }, {}, ['is']],
  [
    'who puts a sale right that has a meeting',
    { appointment: visit({ tur: 'gorusme', teklifId: 'q' }) },
    {},
    ['is', 'gorusme'],
  ],
  ['who works alone, at a sale', { quote: sale({}) }, { person: alone, business: alone }, ['is', 'kesif']],
  [
    'a salesperson with a colleague’s sale',
    { quote: sale({ durum: 'kabul', hazirlayanUid: 'x' }) },
    { person: seller },
    ['gorusme'],
  ],
])('kinds for %s', (_, props, people, kinds) => {
  const opened = open(props, people);
  expect(opened.kinds).toEqual(kinds);
  expect(kinds).toContain(opened.tur);
});

test.each([
  ['a team’s work', team, 'is', ['Bakım']],
  ['a team’s sales meeting', team, 'gorusme', ['Bakım', 'Keşif']],
  ['the work of who works alone', alone, 'is', ['Bakım', 'Keşif']],
] as const)('a survey is suggested only where it can be given: %s', (_, business, kind, suggested) => {
  const planner = { person: business, business };
  const rights = editorRights(planner, {});
  expect(suggestedWorkKinds(['Bakım', 'Keşif'], rights, kind)).toEqual(suggested);
});

test('who works alone does it himself once he has somebody to choose from', () => {
  const assigneeWith = (ekip: Fields) => {
    const business = user.read('patron', { firmaAdi: 'Poyraz', ekip }, now);
    return open({}, { person: business, business }).assignee;
  };
  expect(assigneeWith({ emre: { ad: 'Emre Kaya', durdu: true } }).uid).toBeNull();
  expect(assigneeWith({ halil: { ad: 'Halil Aydın' } })).toEqual({ uid: 'patron', name: 'Poyraz' });
});

test('a technician who has left is not kept', () => {
  const before = visit({ atananUid: 'emre', atananAd: 'Emre Kaya' });
  expect(open({ appointment: before }).assignee.uid).toBeNull();
  expect(open({ sourceVisit: before }).assignee.uid).toBeNull();
  // He may leave while the page stands open; and who holds a meeting doesn't do the work that comes of it.
  const chosen = { ...open({}), assignee: { uid: 'emre', name: 'Emre Kaya' } };
  expect(withWhoIsOffered(chosen, team).assignee.uid).toBeNull();
  expect(open({ appointment: visit({ tur: 'gorusme', atananUid: 'burak' }) }).assignee.uid).toBeNull();
});

test('the only device is chosen for work, until somebody takes it off', () => {
  const boiler = device.read('kombi', { meslekId: 'kombi', meslekAdi: 'Kombi' }, now);
  const trades = { chosen: [], professions: [] };
  const chosen = (changes: Partial<AppointmentForm>) =>
    withOnlyDevice({ ...open({}), aciklama: 'Yıllık bakım', ...changes }, [boiler], trades).cihazId;
  expect(chosen({})).toBe('kombi');
  expect([chosen({ tur: 'gorusme' }), chosen({ deviceWasCleared: true })]).toEqual([null, null]);
});

test('to a meeting goes who is offered for it', () => {
  const business = user.read(
    'patron',
    { isletme: true, ekip: { ...ekip, ayse: { ...ekip.burak, durdu: true } } },
    now,
  );
  const seller = (satisciUid: string, props = {}) =>
    open({ customer: { ...ece, satisciUid }, ...props }, { person: business, business }).salespersonUid;
  expect(['burak', 'ayse', 'hasan', ''].map((uid) => seller(uid))).toEqual(['burak', null, null, null]);
  expect(seller('burak', { appointment: visit({ tur: 'gorusme', atananUid: 'ayse' }) })).toBeNull();
});

test('typing and taking back is no change; another minute is', () => {
  const { kinds, ...form } = open({});
  expect(isSameForm({ ...form, aciklama: '', timeIsChosen: true }, { ...form })).toBe(true);
  expect(isSameForm({ ...form, time: { hour: 10, minute: 30 } }, form)).toBe(false);
});

test('what a colleague changes meanwhile is followed, what was chosen here stays', () => {
  const before = visit({ atananUid: 'hasan', atananAd: 'Hasan Çelik', aciklama: 'Bakım', sure: 60 });
  const opened = open({ appointment: before });
  const latest = open({ appointment: { ...before, zaman: day('2027-01-04'), sure: 90 } });
  const form = { ...opened, aciklama: 'Bakım, petek', sure: 120 };
  expect(followedForm(form, opened, latest)).toEqual({ ...latest, aciklama: 'Bakım, petek', sure: 120 });
  const listed = (...names: string[]) =>
    open({ appointment: visit({ malzemeListesi: names.map((ad) => ({ ad })) }) });
  const goods = followedForm(listed('Vana'), opened, listed('Kombi')).materials;
  expect(goods.map(({ ad }) => ad)).toEqual(['Vana', 'Kombi']);
  // Another hour was agreed for its own day, not for the colleague's.
  const time = { hour: 15, minute: 0 };
  expect(followedForm({ ...opened, time, timeIsChosen: true }, opened, latest)).toEqual({
    ...latest,
    day: opened.day,
    time,
    timeIsChosen: true,
  });
});

const toEmre = { assignee: { uid: 'emre', name: 'Emre Kaya' } };
test.each([
  [
    'another hour',
    'yolda',
    { time: { hour: 15, minute: 0 } },
    { durum: 'yolda', yolaCikis: now, sozZamani: now },
  ],
  [
    'another day',
    'yolda',
    { day: day('2027-01-04') },
    { durum: 'bekliyor', yolaCikis: null, sozZamani: now },
  ],
  ['a colleague', 'yolda', toEmre, { durum: 'bekliyor', yolaCikis: null, sozZamani: now }],
  ['a colleague', 'basladi', toEmre, { durum: 'bekliyor', yolaCikis: null, sozZamani: null }],
  [
    'a colleague and a new promise',
    'basladi',
    { ...toEmre, promisedHours: 2 },
    { durum: 'bekliyor', sozZamani: new Date(now.getTime() + 7_200_000) },
  ],
])('work that gets %s and was "%s"', (_, durum, changes, course) => {
  const stored = { toDate: () => now };
  const before = visit({ atananUid: 'hasan', durum, yolaCikis: stored, sozZamani: stored });
  const { kinds, ...form } = open({ appointment: before });
  const planner = { person: team, business: team };
  const rights = editorRights(planner, { appointment: before });
  const opened = { customer: ece, appointment: before };
  const choices = { ...planner, rights, opened, id: 'r', devices: [], now };
  expect(appointmentFromEditor({ ...choices, form: { ...form, ...changes } })).toMatchObject(course);
});

test.each([
  ['a technician, who can’t read the card', team, 'is', 'Zil çalışmıyor'],
  ['no salesperson, who can', team, 'gorusme', ''],
  ['nobody where there are no technicians', alone, 'is', ''],
] as const)('the note of the customer’s card goes along to %s', (_, business, tur, musteriNot) => {
  const planner = { person: business, business };
  const { kinds, ...form } = open({}, planner);
  const opened = { customer: { ...ece, not: 'Zil çalışmıyor' } };
  const rights = editorRights(planner, {});
  const choices = { ...planner, rights, opened, id: 'r', devices: [], now };
  expect(appointmentFromEditor({ ...choices, form: { ...form, tur } }).musteriNot).toBe(musteriNot);
});
