import { expect, test } from 'vitest';
import { photoQueueDiagnostics } from '#/data/photos/photoQueueDiagnostics';
import type { PhotoUploadTask } from '#/data/photos/photoTask';
import { unsentPhotosQuestion } from '#/data/photos/unsentPhotosQuestion';

const task = (kullanici: string, eklenme: string, red = 0): PhotoUploadTask => ({
  storageYolu: `isler/1/${eklenme}.jpg`,
  yerelDosya: '1',
  eklenme: new Date(eklenme),
  kullanici,
  deneme: red,
  red,
  bagsiz: false,
  ilkRed: null,
});
const lost = (storageYolu: string, red: boolean, dusme: string) => ({
  storageYolu,
  red,
  kullanici: 'hasan',
  eklenme: new Date(0),
  dusme: new Date(dusme),
});

test('the support line learns of this person’s photos only', () => {
  const tasks = [
    task('hasan', '2026-03-06T10:00Z', 2),
    task('hasan', '2026-03-05T06:07Z'),
    task('selim', '2026-01-01'),
  ];
  const given = [
    lost('users/b/isler/4/x.jpg', true, '2026-03-01'),
    lost('users/b/isler/5/x.jpg', false, '2026-03-02'),
    lost('users/b/isler/bitis_6/x.jpg', false, '2026-11-30T21:30Z'),
  ];
  expect(photoQueueDiagnostics({ tasks, lost: given }, 'hasan')).toEqual([
    'Gönderilmemiş fotoğraf: 2 (en eskisi 05.03 09:07)',
    'Deponun kabul etmediği fotoğraf (yetki yok): 1',
    'Depo 30 gün kabul etmediği için telefondan silinen fotoğraf: 1',
    'Telefonda bulunamayan fotoğraf: 2 (son: bitis_6, 01.12 00:30)',
  ]);
  expect(photoQueueDiagnostics({ tasks, lost: given }, 'ayse')).toEqual([]);
  expect(photoQueueDiagnostics({ tasks, lost: given }, null)).toEqual([]);
});

test('signing out asks about waiting photos, and says which can’t go', () => {
  expect(unsentPhotosQuestion(0, 2, true)).toBeUndefined();
  expect(unsentPhotosQuestion(3, 0, true)).toEqual({
    title: 'Gönderilmemiş fotoğraf var',
    text: '3 fotoğraf henüz gönderilmedi. Çıkış yaparsan bu telefonda bekler, aynı hesapla yeniden girince gönderilir. İnternete bağlanıp gönderilmesini beklemen daha iyi.',
  });
  expect(unsentPhotosQuestion(3, 1, true)).toEqual({
    title: 'Gönderilmemiş fotoğraf var',
    text: '2 fotoğraf henüz gönderilmedi. 1 fotoğraf gönderilemiyor: hesabının yetkisi yok; patronuna sor. Çıkış yaparsan hepsi bu telefonda bekler, aynı hesapla yeniden girince yeniden denenir. İnternete bağlanıp gönderilmesini beklemen daha iyi.',
  });
  expect(unsentPhotosQuestion(2, 5, false)).toEqual({
    title: 'Gönderilemeyen fotoğraf var',
    text: '2 fotoğraf gönderilemiyor: hesabının yetkisi yok; desteğe yaz. Çıkış yaparsan bu telefonda bekler, aynı hesapla yeniden girince yeniden denenir.',
  });
});
