import { formatDayMonthTime } from '#/kit/text/dates';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import type { ProofPhoto } from '#/model/appointment';

interface ProofPhotoGroup {
  title: string;
  photos: ProofPhoto[];
}

/** By why they didn't reach the job, what they show and who took them, each group where its first photo stood. */
export function proofPhotoGroups(photos: readonly ProofPhoto[]): ProofPhotoGroup[] {
  const groups = new Map<string, ProofPhotoGroup>();
  for (const photo of photos) {
    const key = `${photo.sebep}|${photo.tur}|${photo.ustaAd}`;
    const group = groups.get(key);
    if (group) group.photos.push(photo);
    else groups.set(key, { title: proofPhotoGroupTitle(photo), photos: [photo] });
  }
  return [...groups.values()];
}

const origins: Record<string, string> = { iptal: 'İptal edilen işin', baskaUsta: 'Önceki çalışanın' };

const proofPhotoGroupTitle = ({ sebep, tur, ustaAd, tarih }: ProofPhoto) =>
  joinNonBlankWithDot([
    `${origins[sebep] ?? 'Kaydedilemeyen'} ${tur === 'eksik' ? 'eksik fotoğrafı' : 'bitiş fotoğrafı'}`,
    ustaAd,
    tarih ? formatDayMonthTime(tarih) : '',
  ]);
