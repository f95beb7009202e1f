import { photoFolder } from '#/data/photos/photoPaths';
import type { PhotoQueueContent } from '#/data/photos/photoTask';
import { formatDate } from '#/kit/text/dates';

const shortTime = (moment: Date) => formatDate(moment, 'dd.MM HH:mm');

/** What the support line should know of this person's photos. */
export function photoQueueDiagnostics({ tasks, lost }: PhotoQueueContent, uid: string | null): string[] {
  if (!uid) return [];
  const mine = tasks.filter(({ kullanici }) => kullanici === uid);
  const refused = mine.filter(({ red }) => red > 0).length;
  const myLost = lost.filter(({ kullanici }) => kullanici === uid);
  const dropped = myLost.filter(({ red }) => red).length;
  const missing = myLost.filter(({ red }) => !red);
  const last = missing.at(-1);

  const lines: string[] = [];
  if (mine.length) {
    const oldest = new Date(Math.min(...mine.map(({ eklenme }) => eklenme.getTime())));
    lines.push(`Gönderilmemiş fotoğraf: ${mine.length} (en eskisi ${shortTime(oldest)})`);
  }
  if (refused) lines.push(`Deponun kabul etmediği fotoğraf (yetki yok): ${refused}`);
  if (dropped) lines.push(`Depo 30 gün kabul etmediği için telefondan silinen fotoğraf: ${dropped}`);
  if (last) {
    const place = photoFolder(last.storageYolu) ?? last.storageYolu;
    lines.push(`Telefonda bulunamayan fotoğraf: ${missing.length} (son: ${place}, ${shortTime(last.dusme)})`);
  }
  return lines;
}
