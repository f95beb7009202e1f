/*
 * Tests what keeps a job from being finished, when a finish counts as begun, and which answer
 * belongs to which question. A `Finish` comes from the real `finishOf`, so typed quantities are
 * checked by the production code and not set by hand. The last test needs no material or photos
 * and gives `checklistAnswers` a job and a form alone.
 */
import { expect, test } from 'vitest';
import { emptyFinishForm, type FinishForm } from '#/field/finish/finishForm';
import {
  canFinishJob,
  checklistAnswers,
  finishBlockers,
  finishOf,
  isFinishBegun,
  type MissingPart,
  type PhotoState,
} from '#/field/finish/finishState';
import { type JobMaterial, jobMaterial } from '#/field/finish/usedMaterial';
import { appointment } from '#/model/appointment';
import { questionKeys } from '#/model/checklist';
import { materialRequest } from '#/model/materialRequest';

const now = new Date();
/**
 * Items without `zorunlu` are read as required, which the case with 4 missing answers relies on.
 * "Not" is optional and stays unanswered throughout.
 */
const maddeler = ['Gaz kaçağı', 'Basınç', 'Temizlik', 'Anlatım'].map((baslik) => ({ baslik }));
const job = appointment.read(
  'r',
  { kontrolListesi: { ad: 'Kombi', maddeler: [...maddeler, { baslik: 'Not', zorunlu: false }] } },
  now,
);
/**
 * Pairs answers with question keys by position. Questions beyond the last answer get no entry,
 * which `checklistAnswers` reads as "".
 */
const answered = (...answers: string[]) => {
  const keys = questionKeys(job.kontrolListesi!.maddeler);
  return Object.fromEntries(answers.map((answer, index) => [keys[index]!, answer]));
};
const allAnswered = answered('evet', '1,5', 'hayir', 'evet');
const delivery = (ustaOnay: string) =>
  materialRequest.read(
    't',
    { tur: 'liste', durum: 'teslim', randevuId: 'r', ustaOnay, kalemler: [{ ad: 'Boru', miktar: 2 }] },
    now,
  );

interface Case {
  photos?: PhotoState[];
  form?: Partial<FinishForm>;
  material?: Partial<JobMaterial>;
}
/**
 * The defaults make a job that can be finished, so a case states only what differs. `answers` in a
 * form replaces the default answers as a whole. `jobMaterial` gets no requests here: a case puts
 * its delivery straight into `delivered` or `unconfirmed`.
 */
const finish = ({ photos = ['kuyrukta'], form, material }: Case) =>
  finishOf(
    job,
    { ...emptyFinishForm, answers: allAnswered, ...form },
    {
      photoStates: photos,
      material: { ...jobMaterial([], 'r', null), ...material },
      uid: 'usta',
      quantitiesWanted: false,
    },
  );

test('the bar names the first thing that keeps the job from being finished, and counts all', () => {
  const wrongUse = { material: { delivered: [delivery('onaylandi')] }, form: { used: { t: { 0: 'x' } } } };
  // Columns: what is given, hint, part, count, and whether the job can be finished. An unconfirmed
  // delivery without a photo counts 2, but the hint names only the delivery. A photo that is
  // uploading or failed counts 0 and still blocks. Of four missing answers the hint names three.
  const cases: [Case, RegExp, MissingPart | undefined, number, boolean][] = [
    [{}, /^İş, fotoğraflarıyla son kontrole gider\. İnternet yoksa/, undefined, 0, true],
    [{ photos: ['yuklendi'] }, /^İş, fotoğraflarıyla son kontrole gider\.$/, undefined, 0, true],
    [{ photos: ['yuklendi', 'yukleniyor'] }, /^Fotoğraf yükleniyor…$/, undefined, 0, false],
    [{ photos: ['yuklendi', 'hata'] }, /^İnternet yok gibi/, undefined, 0, false],
    [{ photos: [] }, /en az 1 fotoğraf/, 'foto', 1, false],
    [wrongUse, /^Malzeme miktarlarını düzelt/, 'miktar', 1, false],
    [{ material: { unconfirmed: [delivery('bekliyor')] }, photos: [] }, /^Önce depodan/, 'teslim', 2, false],
    [
      { form: { answers: answered('', ' ') } },
      /^Kontrol listesinde 4 zorunlu madde eksik: Gaz kaçağı, Basınç, Temizlik$/,
      'liste',
      4,
      false,
    ],
  ];
  for (const [given, hint, part, count, can] of cases) {
    const state = finish(given);
    expect(finishBlockers(state)).toEqual({ hint: expect.stringMatching(hint), part, count });
    // Checked apart from the count, since 0 blockers doesn't yet mean that the job can be
    // finished. The hint's pattern tells which case failed.
    expect(canFinishJob(state), hint.source).toBe(can);
  }
});

test('a finish is begun by what was entered, not by what a delivery fills in', () => {
  const untouched = { form: { answers: answered(' ') }, material: { delivered: [delivery('onaylandi')] } };
  expect(isFinishBegun(finish(untouched))).toBe(false);
  const photo = { id: '1', yol: 'a', tarih: 0 };
  // `answers: {}` removes the default answers; otherwise they alone would make the photo and the
  // quantity cases pass.
  for (const form of [{ photos: [photo] }, { used: { t: { 0: '1' } } }, { answers: allAnswered }])
    expect(isFinishBegun(finish({ ...untouched, form: { answers: {}, ...form } }))).toBe(true);
});

test('an answer stays with its question when the office changes the list', () => {
  const pressure = { baslik: 'Basınç', tur: 'olcum', birim: 'bar' };
  const listOf = (...maddeler: object[]) =>
    appointment.read('r', { kontrolListesi: { ad: 'Kombi', maddeler } }, now);
  const before = listOf({ baslik: 'Gaz kaçağı' }, pressure, pressure);
  const [leak, first, second] = questionKeys(before.kontrolListesi!.maddeler);
  const form = { ...emptyFinishForm, answers: { [leak!]: 'evet', [first!]: '1,5', [second!]: '2' } };
  const answersTo = (job: typeof before) => checklistAnswers({ job, form }).map(({ deger }) => deger);
  expect(answersTo(before)).toEqual(['evet', '1,5', '2']);
  // A new title or unit makes a new question, so the first two are blank. The remaining pressure
  // item is now the first of its kind and takes "1,5"; "2" no longer has a question.
  expect(answersTo(listOf({ baslik: 'Kaçak akım' }, { ...pressure, birim: 'Ω' }, pressure))).toEqual([
    '',
    '',
    '1,5',
  ]);
});
