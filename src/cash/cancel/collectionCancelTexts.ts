import { cloudFailure } from '#/data/cloudFailure';
import { formatDayNearNow } from '#/kit/text/dates';
import { formatLira } from '#/kit/text/money';
import type { CollectionRecord } from '#/model/collection';

/** For whoever cancels what another customer paid, or writes it anew: its payment would be in the desk twice. */
export const notReceivedNote =
  'Ondan alınmadıysa ya da kaydı yeniden yazacaksan "Alınan ödemeler"den ödemeyi de iptal et.';

/** A sales representative has no cash desk: all that he is paid is for a sale. */
export function collectionCancelQuestion(one: CollectionRecord, now: Date, hasCashDesk = true): string {
  const name = one.musteriAd.trim() || 'Tahsilat';
  const sentences = [`${name}, ${formatLira(one.tutar)}, ${formatDayNearNow(one.tarih, now)}.`];
  if (one.zimmetUid) {
    sentences.push(
      'Satışçının üzerindeki nakitten düşer; tutar satışın kalanına geri eklenir.',
      'Kasaya teslim ettiyse para kasada kalır: ödemeyi yeniden yazacaksan o teslimi de iptal et.',
    );
  } else if (!hasCashDesk) sentences.push('Tutar satışın kalanına geri eklenir.');
  else if (one.teklifId) sentences.push('Kasadan düşer; tutar satışın kalanına geri eklenir.');
  else if (one.isId) sentences.push('Kasadan düşer; tutar işin kalanına geri eklenir.');
  else sentences.push('Kasadan düşer.');
  if (one.yontem === 'Toptancı POS' && one.tedarikciId)
    sentences.push('Toptancının carisindeki POS kaydı da kalkar.');
  return sentences.join(' ');
}

/** `left` is what the customer owes again. */
export function collectionCancelledMessage(
  { teklifId, zimmetUid }: CollectionRecord,
  left: number,
  hasCashDesk = true,
): string {
  const from = zimmetUid ? 'satışçının üzerindeki nakitten' : 'kasadan';
  const done = `Ödeme iptal edildi${hasCashDesk ? `; ${from} düştü` : ''}.`;
  return left >= 1 ? `${done} ${teklifId ? 'Satışın' : 'İşin'} kalanı ${formatLira(left)}.` : done;
}

/** The server's own sentence when it refused. Else only the answer may have been lost. */
export function collectionCancelErrorText(error: unknown): string {
  const failure = cloudFailure(error);
  const isRefusal =
    failure && !['unavailable', 'deadline-exceeded', 'internal', 'unknown'].includes(failure.code);
  const said = isRefusal ? failure.message : '';
  return said && !/^[A-Z_\s]+$/.test(said)
    ? said
    : `Cevap gelmedi; internet bağlantını kontrol et. Satırında "İptal edildi" yazmıyorsa yeniden dene.`;
}
