import { expect, test } from 'vitest';
import { controlState } from '#/field/review/controlState';
import { isProblemAnswer } from '#/field/review/isProblemAnswer';
import { missingItemState } from '#/field/review/missingItemState';
import { proofPhotoGroups } from '#/field/review/proofPhotoGroups';
import { usedMaterialsSection } from '#/field/review/usedMaterialsSection';
import { appointment } from '#/model/appointment';
import { user } from '#/model/user';
import type { Fields } from '#/model/writes';

const now = new Date('2026-12-30T09:00:00+03:00');
const stored = { toDate: () => now };
const visit = (fields: Fields) => appointment.read('r1', fields, now);

test('photos that only prove the work are told apart by reason, kind and technician', () => {
  const { kanitFotolari } = visit({
    kanitFotolari: [
      { yol: 'a', sebep: 'iptal', tur: 'bitis', ustaAd: 'Hasan', tarih: stored },
      { yol: 'b', sebep: 'baskaUsta', tur: 'eksik', ustaAd: 'Hasan' },
      { yol: 'c', sebep: 'iptal', tur: 'bitis', ustaAd: 'Hasan' },
      { yol: 'd', sebep: 'başka', tur: 'bitis' },
      { sebep: 'iptal', tur: 'bitis', ustaAd: 'Hasan' },
    ],
  });
  const groups = proofPhotoGroups(kanitFotolari);
  expect(groups.map(({ title, photos }) => [title, ...photos.map(({ yol }) => yol)])).toEqual([
    ['İptal edilen işin bitiş fotoğrafı · Hasan · 30 Aralık 09:00', 'a', 'c'],
    ['Önceki çalışanın eksik fotoğrafı · Hasan', 'b'],
    ['Kaydedilemeyen bitiş fotoğrafı', 'd'],
  ]);
});

test('material that was used counts before what was planned, also when it was none', () => {
  const planned = { malzemeListesi: [{ ad: 'Conta' }] };
  expect(usedMaterialsSection(visit({}))).toBeUndefined();
  expect(usedMaterialsSection(visit(planned))).toMatchObject({ title: 'Malzeme', lines: [{ ad: 'Conta' }] });
  expect(usedMaterialsSection(visit({ ...planned, kullanilan: [] }))).toEqual({
    title: 'Kullanılan malzeme',
    note: 'Usta malzeme kullanmadığını yazdı.',
    lines: [],
  });
});

test('answers that need a look', () => {
  const { kontrolSonuclari } = visit({
    kontrolSonuclari: [
      { deger: 'evet' },
      { deger: 'hayir', zorunlu: false },
      { deger: ' ' },
      { deger: ' ', zorunlu: false },
    ],
  });
  expect(kontrolSonuclari.map(isProblemAnswer)).toEqual([false, true, true, false]);
});

test('how far the check and each missing item are', () => {
  const team = user.read('patron', { isletme: true, ekip: { hasan: { departmanlar: ['usta'] } } }, now);
  const text = (fields: Fields) => controlState(visit(fields), team).text;
  expect(text({ kontrol: 'eksik', atananUid: 'hasan' })).toBe('Eksik var · ustada');
  expect(text({ kontrol: 'eksik', atananUid: 'yigit' })).toBe('Eksik var');
  expect(text({ kontrol: 'tamam', kontrolEden: 'Ada' })).toBe('Teslim onaylandı · Ada');
  expect([text({ kontrol: 'tamam' }), text({})]).toEqual(['Teslim onaylandı', 'Usta henüz bitirmedi']);
  // Who ended it himself is no technician.
  expect([text({ durum: 'tamam', atananUid: 'hasan' }), text({ durum: 'tamam' })]).toEqual([
    'Usta bitirdi · kontrol bekliyor',
    'Kontrol bekliyor',
  ]);

  const { eksikler } = visit({
    eksikler: [{}, { kapandi: true, kapanis: stored }, { kapandi: true, kapanis: stored, foto: 'f' }],
  });
  expect(missingItemState(eksikler[0]!, false)).toBe('Açık');
  expect(eksikler.map((item) => missingItemState(item, true))).toEqual([
    'Ustada',
    'Usta kapattı · 30 Aralık 09:00 · fotoğraf yok',
    'Usta kapattı · 30 Aralık 09:00',
  ]);
});
