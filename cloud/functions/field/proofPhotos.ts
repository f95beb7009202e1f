import { appointment } from '#/model/appointment';
import { isMap } from '#/model/record';
import { currentActorName } from '#/model/rights';
import { union } from '#/model/writes';
import { callable } from '#cloud/functions/callable';
import { given } from '#cloud/functions/given';
import { Refusal, refusals } from '#cloud/functions/refusal';

/**
 * Photos of finished work arrive even when the job was cancelled or given to somebody else meanwhile: then the
 * office learns from them what was done.
 */
export const proofPhotos = callable({
  name: 'kanitFotolari',
  seconds: 60,
  arguments: { randevuId: given.id, yollar: given.listOf(given.textUpTo(500), 100) },
  may: () => true,
  async run({ args: { randevuId, yollar }, caller, cloud }, read) {
    const { root, uid, person, business } = caller;
    const path = `${root}/randevular/${randevuId}`;
    const fields = await read.document(path);
    if (!fields) throw refusals.notFound();
    const visit = appointment.read(randevuId, fields, cloud.now);
    const stored = Array.isArray(fields.kanitFotolari) ? fields.kanitFotolari.filter(isMap) : [];
    const known = new Set(stored.map((photo) => photo.yol));

    const isSomebodyElses = visit.atananUid !== null && visit.atananUid !== uid;
    const sebep = visit.durum === 'iptal' ? 'iptal' : isSomebodyElses ? 'baskaUsta' : '';
    const added = [...new Set(yollar)].flatMap((yol) => {
      const tur = (['bitis', 'eksik'] as const).find((kind) =>
        isPhotoOf(yol, `${root}/isler/${kind}_${randevuId}/`),
      );
      if (!tur) throw new Refusal('invalid-argument', 'Fotoğraf yolu bu işe ait değil.');
      const ustaAd = currentActorName(person, business);
      return known.has(yol) ? [] : [{ yol, tur, ustaAd, sebep, tarih: cloud.now }];
    });
    return {
      writes: added.length > 0 ? [{ path, update: { kanitFotolari: union(...added) } }] : [],
      answer: { eklenen: added.length },
    };
  },
});

const isPhotoOf = (path: string, folder: string) =>
  path.startsWith(folder) && /^[\w-][\w.-]*$/.test(path.slice(folder.length));
