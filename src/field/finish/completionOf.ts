/*
 * Flattens the state of the finishing page into one record that can be stored and sent again
 * without the page. It starts as "gonderiliyor", with no proof photos sent.
 */
import { checklistAnswers, type Finish } from '#/field/finish/finishState';
import { installedDeviceText } from '#/field/finish/installedDevice';
import type { UnsavedCompletion } from '#/field/finish/unsavedCompletion';
import { type MaterialLine, newMaterialLine } from '#/model/materialLine';

const usedLine = (line: MaterialLine, miktar: number) => newMaterialLine({ ...line, miktar });

/** All that leaves the finishing page, as it is kept and sent. */
export function completionOf(
  { job, form, material, delivered, vehicle }: Finish,
  now: Date,
): UnsavedCompletion {
  // Used amounts by request. An untouched line counts as fully used: with 5 left and no value it
  // becomes 5, while a typed 0 stays 0.
  const kullanim: Record<string, MaterialLine[]> = {};
  for (const { requestId, line, left, check } of delivered) {
    kullanim[requestId] ??= [];
    kullanim[requestId].push(usedLine(line, check.value ?? left));
  }
  // Vehicle lines work the other way round: untouched means 0, and lines at 0 are dropped. A job
  // without a start time gets the finishing time.
  return {
    randevuId: job.id,
    musteriId: job.musteriId,
    tarih: now,
    baslama: job.baslama ?? now,
    musteriAd: job.musteriAd,
    isAdi: job.aciklama.trim(),
    durum: 'gonderiliyor',
    fotolar: form.photos.map(({ id, yol, tarih }) => ({ id, yol, tur: 'sonra', tarih: new Date(tarih) })),
    imza: form.signature,
    imzaAd: form.signature && form.signer,
    kontrol: checklistAnswers({ job, form }),
    kullanim,
    arac: vehicle
      .map(({ line, check }) => usedLine(line, check.value ?? 0))
      .filter(({ miktar }) => miktar > 0),
    aracTasiyici: material.vehicle?.id ?? '',
    teklifId: job.teklifId ?? '',
    cihazlar: form.devices.map(installedDeviceText),
    cihazKayitlari: [...form.devices],
    kanitGonderildi: false,
  };
}
