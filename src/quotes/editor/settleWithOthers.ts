import { newId } from '#/data/query';
import { quoteAsOfNow } from '#/data/quoteQueries';
import type { DataRepository } from '#/data/repository';
import { confirmAction } from '#/kit/dialogs/confirmAction';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { type QuoteRecord, quoteChanges } from '#/model/quote';
import { mayBeReplaced, mayChangeInPlace } from '#/quotes/changeRules';
import { confirmReplacing } from '#/quotes/confirmReplacing';
import { type QuoteSaving, quoteFromForm } from '#/quotes/editor/quoteFromForm';

/**
 * While the editor stood open, others may have gone on with the quote. What its customer has seen isn't changed
 * under his eyes, and no colleague's work is replaced unasked. Null when nothing is to be saved.
 */
export async function settleWithOthers(
  repository: DataRepository,
  saving: QuoteSaving,
): Promise<QuoteSaving | null> {
  const { opened, edit } = saving;
  const latest = opened && (await quoteAsOfNow(repository, opened.id));
  if (!latest) return saving;
  if (!edit.isRevision && mayChangeInPlace(latest)) {
    const isWanted = !bothChanged(opened, latest, saving) || (await confirmReplacing('Teklif'));
    return isWanted ? saving : null;
  }
  if (!mayBeReplaced(latest)) {
    showSnackMessage('Teklif bu arada sonuçlanmış ya da revize edilmiş; yazdıkların kaydedilmedi.');
    return null;
  }
  const isNewlySigned = latest.musteriOnay !== null && !opened.musteriOnay;
  const isWanted = isNewlySigned
    ? await confirmReplacingSigned()
    : edit.isRevision || (await confirmNewVersion());
  if (!isWanted) return null;
  const id = edit.isRevision ? saving.id : newId();
  return { ...saving, opened: latest, no: latest.no, id, edit: { ...edit, isRevision: true } };
}

function bothChanged(opened: QuoteRecord, latest: QuoteRecord, saving: QuoteSaving): boolean {
  const theirs = quoteChanges(opened, latest);
  return Object.keys(quoteChanges(opened, quoteFromForm(saving))).some(
    // Whoever saves decides about the approval anew, and the name follows the customer's card.
    (key) => key in theirs && !key.startsWith('onay') && key !== 'musteriAd',
  );
}

const confirmReplacingSigned = () =>
  confirmAction({
    title: 'Müşteri bu teklifi bu arada onayladı',
    text: 'Yeni sürüm kaydedilirse onayı geçersiz olur; yeni sürümü yeniden onaylaması gerekir. Yine de kaydedilsin mi?',
    yes: 'Yeni sürüm kaydet',
  });

const confirmNewVersion = () =>
  confirmAction({
    title: 'Teklif bu arada müşteriye gitti',
    text: 'Yazdıkların yeni sürüm olarak kaydedilsin mi? Müşterideki teklif o zaman kapanır; yenisini ona gönder.',
    yes: 'Yeni sürüm kaydet',
    destructive: false,
  });
