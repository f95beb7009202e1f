/*
 * Pins down how finished jobs that weren't saved are kept on the phone, judged against the
 * server's list and told in words. The tests work on a phone made of a map, which outlives the
 * objects under test: a new `UnsavedCompletions` on it plays a restart or a second tab. An entry
 * begins as `gonderiliyor`; it goes once the job is known to be done and becomes `reddedildi` once
 * it is known not to be. The last test covers the texts for the technician and the office.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import type { ConfirmedList } from '#/data/query';
import { UnsavedCompletions } from '#/field/finish/UnsavedCompletions';
import { readUnsavedCompletion, type UnsavedCompletion } from '#/field/finish/unsavedCompletion';
import { keptText, unsavedCompletionShareText } from '#/field/finish/unsavedCompletionTexts';
import { momentAt } from '#/kit/text/calendar';
import { type AppointmentRecord, appointment } from '#/model/appointment';

const photo = { id: 'p', yol: 'users/b/isler/bitis_r/p.jpg', tarih: 1_798_000_000_123 };
/**
 * Goes through JSON and the real reader, so each entry has the shape it would have after coming
 * back from the phone.
 */
const completion = (randevuId: string, more: object = {}) =>
  readUnsavedCompletion(JSON.stringify({ randevuId, tarih: 1_798_000_000_123, ...more }))!;

const phone = new Map<string, string[]>();
const registerProofPhotos = vi.fn(async () => 1);
/**
 * Each call gives an object with a memory of its own on the shared `phone`.
 */
const start = () =>
  new UnsavedCompletions({
    read: async (key) => phone.get(key) ?? [],
    write: async (key, texts) => void phone.set(key, texts),
    registerProofPhotos,
  });
/**
 * Shortens the list to texts such as "r reddedildi", which show order and state at once.
 */
const states = ({ list }: UnsavedCompletions) =>
  list.get().map(({ randevuId, durum }) => `${randevuId} ${durum}`);
/**
 * By default the list is confirmed by the server and has no unsent writes. Each case then changes
 * just what it is about.
 */
const jobs = (
  durumlar: Record<string, string>,
  { confirmed = true, pending = [] as string[] } = {},
): ConfirmedList<AppointmentRecord> => ({
  records: Object.entries(durumlar).map(([id, durum]) => appointment.read(id, { durum }, new Date())),
  confirmed,
  pending: new Set(pending),
});

// Clears the recorded calls only; the mock goes on answering 1.
beforeEach(() => {
  phone.clear();
  registerProofPhotos.mockClear();
});

test('a finish survives a restart, for the person who did it', async () => {
  // JSON cut off in the middle: it can't be read as an entry, and must neither stop the loading
  // nor be lost when others are written.
  const damaged = '{"randevuId":';
  phone.set('kaydedilemeyenBitis.usta', [damaged]);
  const given = completion('r', {
    imza: 'AAAA',
    fotolar: [photo, { id: 'yolsuz' }],
    kullanim: { t: [{ ad: 'Boru' }] },
  });
  await start().addUnsavedCompletion('usta', given);

  const later = start();
  await later.loadUnsavedCompletions('usta');
  expect(later.list.get()).toEqual([given]);
  // The photo without a path is dropped in reading; the other gets its kind and a real date from
  // the milliseconds.
  expect(given.fotolar).toEqual([{ ...photo, tur: 'sonra', tarih: new Date(photo.tarih) }]);
  // Somebody may still read it.
  expect(phone.get('kaydedilemeyenBitis.usta')).toContain(damaged);

  // The same job again replaces its entry. Loading for another person then empties the list,
  // although the phone still has the first one's.
  await later.addUnsavedCompletion('usta', { ...given, isAdi: 'yeniden' });
  expect(later.list.get().map(({ isAdi }) => isAdi)).toEqual(['yeniden']);
  await later.loadUnsavedCompletions('baska');
  expect(later.list.get()).toEqual([]);
});

test('two open tabs keep their finished jobs side by side', async () => {
  // Both load while the phone is empty, so neither has the other's job in memory. A tab that wrote
  // back only its own list would wipe out the other's entry.
  const [one, other] = [start(), start()];
  await Promise.all([one, other].map((tab) => tab.loadUnsavedCompletions('usta')));
  await one.addUnsavedCompletion('usta', completion('r'));
  await other.addUnsavedCompletion('usta', completion('q'));
  await one.recordCompletionOutcome('r', 'refused');
  await one.addUnsavedCompletion('usta', completion('s'));
  // Removing `q` must leave `r` with its refusal and `s`, both written by the other tab.
  await other.removeUnsavedCompletion('q');
  const later = start();
  await later.loadUnsavedCompletions('usta');
  expect(states(later)).toEqual(['r reddedildi', 's gonderiliyor']);
});

// Each case gives the list from the server and what must be left: done removes the entry, begun or
// gone refuses it, and an unconfirmed list or a pending write decides nothing.
test('a kept finish is judged only by what the server says of its job', async () => {
  const cases: [Parameters<typeof jobs>, string[]][] = [
    [[{ r: 'tamam' }], []],
    [[{ r: 'basladi' }], ['r reddedildi']],
    [[{}], ['r reddedildi']],
    // The phone's own unsent write makes the job look finished, and half a list makes it look gone.
    [[{ r: 'tamam' }, { pending: ['r'] }], ['r gonderiliyor']],
    [[{ r: 'tamam' }, { confirmed: false }], ['r gonderiliyor']],
    [[{}, { confirmed: false }], ['r gonderiliyor']],
  ];
  for (const [given, expected] of cases) {
    // The phone isn't emptied between the cases; adding `r` anew replaces what the last case left
    // and sets it back to being sent.
    await start().addUnsavedCompletion('usta', completion('r'));
    const restarted = start();
    // Not awaited on purpose: `follow` has to wait for the loading itself, or it would judge an
    // empty list.
    void restarted.loadUnsavedCompletions('usta');
    await restarted.follow(jobs(...given));
    expect(states(restarted), JSON.stringify(given)).toEqual(expected);
    // The phone must agree with the list in memory, or a removed entry would be back after the
    // next start.
    expect(phone.get('kaydedilemeyenBitis.usta')).toHaveLength(expected.length);
  }
});

test('while its write is under way nothing is decided; its end decides', async () => {
  const kept = start();
  await kept.addUnsavedCompletion('usta', completion('r', { fotolar: [photo] }));
  await kept.addUnsavedCompletion('usta', completion('s'));
  // The same server state that refuses an entry after a restart must not do so here, where this
  // object is still writing it.
  await kept.follow(jobs({ r: 'basladi', s: 'basladi' }));
  expect(states(kept)).toEqual(['r gonderiliyor', 's gonderiliyor']);

  // An unknown outcome falls back on the list followed before, where `s` was only begun. It has no
  // photos, so there is nothing to register.
  await kept.recordCompletionOutcome('s', 'unknown');
  expect(states(kept)).toEqual(['r gonderiliyor', 's reddedildi']);
  expect(registerProofPhotos).not.toHaveBeenCalled();

  vi.spyOn(console, 'error').mockImplementationOnce(() => {});
  // The first registering fails. The refusal must stand all the same, with the proof noted as not
  // sent.
  registerProofPhotos.mockRejectedValueOnce(new Error('no connection'));
  await kept.recordCompletionOutcome('r', 'refused');
  expect(kept.list.get()[0]).toMatchObject({ durum: 'reddedildi', kanitGonderildi: false });
  // The first `follow` tries the proof again and succeeds, the second must leave it alone: two
  // calls in all, the failed one included.
  await kept.follow(jobs({}));
  await kept.follow(jobs({}));
  expect(registerProofPhotos.mock.calls).toEqual([
    ['r', [photo.yol]],
    ['r', [photo.yol]],
  ]);
  expect(kept.list.get()[0]?.kanitGonderildi).toBe(true);

  // Sent again; the phone dies before the answer, but the job has it.
  await kept.markBeingSent('r');
  const restarted = start();
  void restarted.loadUnsavedCompletions('usta');
  // Here `r` is done and goes, though it had been refused before it was sent again; `s` isn't in
  // the list and stays refused.
  await restarted.follow(jobs({ r: 'tamam' }));
  expect(states(restarted)).toEqual(['s reddedildi']);

  // The first object hears of the success by itself and drops the entry too.
  await kept.recordCompletionOutcome('r', 'saved');
  expect(states(kept)).toEqual(['s reddedildi']);
});

test('the office reads all that the phone has', () => {
  // Has something of every kind, and one note without an answer, which must not show up in the
  // shared text.
  const whole: UnsavedCompletion = {
    ...completion('r', {
      musteriAd: 'Ece Öz',
      isAdi: 'Kombi bakımı',
      fotolar: [photo],
      imza: 'AAAA',
      imzaAd: 'Ece Öz',
      kontrol: [
        { baslik: 'Gaz kaçağı', tur: 'onay', deger: 'evet' },
        { baslik: 'Basınç', tur: 'olcum', birim: 'bar', deger: '1,5' },
        { baslik: 'Not', tur: 'not', deger: '' },
      ],
      kullanim: { t: [{ ad: 'Boru', miktar: 2.5, birim: 'metre' }] },
      arac: [{ ad: 'Vana', miktar: 1, birim: 'adet' }],
      cihazlar: ['Kombi Demirdöküm'],
    }),
    tarih: momentAt(2026, 12, 30, 14, 5),
  };
  // No job is given, as when it is gone from his list: the text then names what was kept, with the
  // photos counted.
  expect(keptText(whole, undefined)).toBe(
    'Ece Öz · Kombi bakımı. Bu iş artık sende değil; imza, 1 fotoğraf, kontrol listesi ve kullandığın malzeme kaybolmadı.',
  );
  // A cancelled job reads like one that is gone; the other states say whether trying again makes
  // sense.
  const told = (durum: string) => keptText(completion('r'), jobs({ r: durum }).records[0]);
  expect(['iptal', 'bekliyor', 'basladi', 'tamam'].map(told)).toEqual([
    'Müşteri. Bu iş artık sende değil; yazdıkların kaybolmadı.',
    'Müşteri. Ofis bu işi sana geri verdi; "Yeniden dene"ye bas.',
    'Müşteri. Bu iş hâlâ sende; "Yeniden dene"ye bas.',
    'Müşteri. Bu iş bu arada tamamlandı; telefondaki kayıt eski.',
  ]);
  // One line for each fact. `evet` is told as "Uygun", a measured value gets its unit, and
  // delivered and vehicle material share a line. Month 12 comes out as "Aralık", so months count
  // from 1.
  expect(unsavedCompletionShareText(whole, 'Hasan Çelik').split('\n')).toEqual([
    'Kaydedilemeyen iş · Hasan Çelik',
    'Ece Öz · Kombi bakımı',
    'Bitirdiğim an: 30 Aralık 14:05',
    'Uygulama bitirişi kaydedemedi (iş bende görünmüyor).',
    '1 fotoğraf telefonumda; gönderilince işin kaydına bakın.',
    'Müşteri imzası alındı (Ece Öz).',
    'Gaz kaçağı: Uygun',
    'Basınç: 1,5 bar',
    'Kullandığım malzeme: Boru 2,5 metre, Vana 1 adet',
    'Takılan cihaz: Kombi Demirdöküm',
  ]);
});
