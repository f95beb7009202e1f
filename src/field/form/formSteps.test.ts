/*
 * Pins down the rules for when a form may be sent, which step comes next, whose signature stands
 * for the staff and what the panel says. The cases start from a few shared records and override
 * single fields, so each expectation shows what that one field changes. No screen or database is
 * involved.
 */
import { expect, test } from 'vitest';
import { formStateText } from '#/field/form/formPanelTexts';
import { type FormState, formSteps, sendRefusal } from '#/field/form/formSteps';
import { jobOfTechnician, teamSignature } from '#/field/formpdf/staffSignature';
import { appointment } from '#/model/appointment';
import { job } from '#/model/job';
import type { Fields } from '#/model/writes';

/**
 * Fixed so that dates come out the same on each run; the 12:00 expected further down is this 09:00
 * UTC, three hours ahead.
 */
const now = new Date('2026-12-28T09:00:00Z');
/**
 * Goes through the record's own reader, so the tests name the fields as they are stored, such as
 * `musteriImza`.
 */
const visit = (fields: Fields) => appointment.read('r', fields, now);
const ofVisit = job.read('j', { randevuId: 'r' }, now);
const signed = { ...ofVisit, imza: 'x' };
const cancelled = { ...ofVisit, iptal: { sebep: '', eden: '', tarih: null } };
/**
 * The visit stays undefined on purpose: for someone working alone, sending must not wait for it.
 */
const alone: FormState = { job: ofVisit, isTeam: false, visit: undefined, visitFailed: false };
const team: FormState = { ...alone, isTeam: true, visit: visit({ kontrol: 'bekliyor' }) };

test('a team’s form leaves the house after the last check, whoever works alone sends at once', () => {
  const late = 'Kontrol onayından (yetkili imzası) sonra gönderilir.';
  expect(sendRefusal(alone)).toBeUndefined();
  expect(sendRefusal(team)).toBe(late);
  // An unknown visit is refused like an unchecked one. Letting it through would send a team's form
  // before its check was known.
  expect(sendRefusal({ ...team, visit: undefined })).toBe(late);
  expect(sendRefusal({ ...team, visit: undefined, visitFailed: true })).toMatch(/okunamadı/);
  expect(sendRefusal({ ...team, visit: visit({ kontrol: 'tamam' }) })).toBeUndefined();
  // The visit was deleted, or there never was one.
  expect(sendRefusal({ ...team, visit: null })).toBeUndefined();
  // The visit is still undefined here, but a job without `randevuId` has none to wait for.
  expect(sendRefusal({ ...team, visit: undefined, job: { ...ofVisit, randevuId: null } })).toBeUndefined();
  expect(sendRefusal({ ...alone, job: cancelled })).toMatch(/iptal edildi/);
});

// The columns are the state, `sent`, `canClose` and the expected step. The team awaiting its check
// skips signing, which is optional for a team, and skips sending, which is refused, so it lands on
// kapat. The cancelled job gets there too: it doesn't count as unsigned, and its form is refused.
// With `canClose` false the end is 'bitti' instead.
test.each([
  ['alone, unsigned', alone, false, true, 'imzalat'],
  ['alone, signed', { ...alone, job: signed }, false, true, 'gonder'],
  ['alone, sent', { ...alone, job: signed }, true, true, 'kapat'],
  ['alone, sent, nothing to close', { ...alone, job: signed }, true, false, 'bitti'],
  ['a team awaiting its check', team, false, true, 'kapat'],
  [
    'a team after its check, unsigned',
    { ...team, visit: visit({ kontrol: 'tamam' }) },
    false,
    true,
    'gonder',
  ],
  ['cancelled', { ...alone, job: cancelled }, false, true, 'kapat'],
])('the next step: %s', (_, state, sent, canClose, next) => {
  expect(formSteps(state, { sent, canClose }).current).toBe(next);
});

test('nobody signs for a team before its check; then the technician, or who has checked', () => {
  const saved = { id: 'u', png: 'usta', ad: 'Hasan', tarih: null };
  const checked = { kontrolImza: 'mudur', kontrolEden: 'Selim', atananAd: 'Hasan Çelik' };
  const approved = visit({ ...checked, kontrol: 'tamam' });
  // A checker's signature on the visit is not enough; `kontrol` has to be 'tamam'.
  expect(teamSignature(visit({ ...checked, kontrol: 'eksik' }), saved)).toBeUndefined();
  // The picture comes from the saved signature but the name from the visit: 'Hasan Çelik', not
  // 'Hasan'.
  expect(teamSignature(approved, saved)).toMatchObject({ png: 'usta', ad: 'Hasan Çelik' });
  expect(teamSignature(approved, { ...saved, png: '' })).toMatchObject({ png: 'mudur', ad: 'Selim' });
});

test('the panel says what the customer has signed for', () => {
  const musteriImzaTarihi = { toDate: () => now };
  const visited = visit({ musteriImza: 'x', musteriImzaAd: 'Kaan Akın', musteriImzaTarihi });
  // The visit is signed in all three cases. The first text therefore uses its signature, the
  // second prefers the job's own, and the third ignores both because the job is cancelled.
  const text = (one: typeof ofVisit) => formStateText(one, visited, 7, false);
  expect(text(ofVisit)).toBe(
    'Müşteri işi teslim alırken imzaladı: Kaan Akın · 28 Aralık 12:00. Tutarı da imzalatmak isteğe bağlı.',
  );
  expect(text({ ...signed, imzaAd: 'Ece Öz' })).toBe('Müşteri imzaladı: Ece Öz');
  expect(text(cancelled)).toMatch(/^Form kayıtta \(No 7\)\. İptal/);
});

test('the form of a team names the technician, not who wrote down the price', () => {
  const written = job.read('i', { yapan: 'Ayşe (ofis)' }, now);
  // The spaces around the name are trimmed. Without an assigned name, or without a visit, `yapan`
  // stays as written.
  expect(jobOfTechnician(written, visit({ atananAd: ' Hasan Çelik ' })).yapan).toBe('Hasan Çelik');
  expect(jobOfTechnician(written, visit({})).yapan).toBe('Ayşe (ofis)');
  expect(jobOfTechnician(written, null).yapan).toBe('Ayşe (ofis)');
});
