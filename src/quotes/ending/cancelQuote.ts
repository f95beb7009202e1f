import { firstValueFrom } from 'rxjs';
import { watchAppointment } from '#/data/appointmentQueries';
import { cancelAppointment } from '#/data/appointmentWrites';
import { asItStands } from '#/data/asItStands';
import { within } from '#/data/cloudFailure';
import { trackPendingWrite } from '#/data/pendingWrites';
import { quoteAsOfNow } from '#/data/quoteQueries';
import type { DataRepository } from '#/data/repository';
import { askCancellationReason } from '#/kit/dialogs/askCancellationReason';
import { askReason } from '#/kit/dialogs/askReason';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import type { PageHandle } from '#/kit/pages/usePage';
import { isDiscountCleared, isRetailSale, type QuoteRecord, quoteNumberLabel } from '#/model/quote';
import { type Fields, serverTime } from '#/model/writes';
import { approvalFields } from '#/quotes/approval/approvalRules';
import { signatureAsKnown } from '#/quotes/changeRules';
import {
  appointmentCancelOffer,
  cancelQuoteQuestion,
  cancelQuoteRefusal,
  earlierCommissionNote,
} from '#/quotes/ending/cancelQuoteTexts';
import { reopenedOfferNote } from '#/quotes/ending/reopenedOffer';

type Page = Pick<PageHandle<void>, 'isOpen'>;

const cancellationFields = (repository: DataRepository, reason: string): Fields => ({
  durum: 'iptal',
  iptalSebep: reason,
  iptalEden: repository.actorName,
  iptalTarihi: serverTime,
});

/** With money, visit, goods and signature as they were known here: with others by now, the server refuses it. */
const writeQuoteCancel = (repository: DataRepository, quote: QuoteRecord, fields: Fields) => {
  const { id, odenen, randevuId, teslim } = quote;
  const goods = isRetailSale(quote) ? { teslim } : {};
  const update = { ...fields, odenen, randevuId, ...goods, ...signatureAsKnown(quote) };
  trackPendingWrite(
    [{ path: repository.path('teklifler', id), update }],
    'Teklif iptali',
    'bu arada onaylanmış, satılmış, ödenmiş, teslim edilmiş ya da gün verilmiş; son hâline bak',
  );
};

/** Closes a quote or sale for good, and the visit that was given for it if wanted. */
export async function cancelQuoteWithAppointment(
  repository: DataRepository,
  quote: QuoteRecord,
  page: Page,
): Promise<void> {
  const appointment = quote.randevuId ? await loadAppointment(repository, quote.randevuId) : null;
  const reopened = await reopenedOfferNote(repository, quote);
  if (!page.isOpen()) return;
  const { note, option } = appointmentCancelOffer(quote, appointment, repository.rights.isOffice);
  const commissionNote = earlierCommissionNote(quote, repository.business, new Date());
  const kind = isRetailSale(quote) ? 'Satış' : 'Teklif';
  const answer = await askCancellationReason({
    title: `${kind} iptal edilsin mi?`,
    text: cancelQuoteQuestion(quote, repository.rights, note, reopened, commissionNote),
    option,
  });
  if (!answer || !page.isOpen()) return;
  const latest = await asItStands(quoteAsOfNow(repository, quote.id), (one) =>
    cancelQuoteRefusal(one, quote),
  );
  if (!latest) return;
  writeQuoteCancel(repository, latest, cancellationFields(repository, answer.reason));
  if (appointment && answer.optionChosen) {
    const wentToo = await cancelAppointment(repository, { id: appointment.id }, answer.reason);
    if (wentToo) showSnackMessage('Teklif ve randevusu iptal edildi.');
  } else showSnackMessage(`${kind} iptal edildi.`);
}

const loadAppointment = (repository: DataRepository, id: string) =>
  within(5, firstValueFrom(watchAppointment(repository, id))).catch(() => null);

/** The approver ends what waits for him: it can't be corrected and asked for again. */
export async function rejectQuoteAsApprover(
  repository: DataRepository,
  quote: QuoteRecord,
  page: Page,
): Promise<void> {
  const reopened = await reopenedOfferNote(repository, quote);
  if (!page.isOpen()) return;
  const answer = await askReason({
    title: 'Teklif iptal edilsin mi?',
    text: `${quoteNumberLabel(quote)} kapanır; satışçı revize edemez, yeniden onaya gönderemez. Sebep satışçıya gider.${reopened && ` ${reopened}`}`,
    yes: 'İptal et',
    destructive: true,
    placeholder: 'Ör. Müşteriyle çalışmıyoruz.',
  });
  if (!answer || !page.isOpen()) return;
  const latest = await asItStands(
    quoteAsOfNow(repository, quote.id),
    (one) => one.durum !== 'taslak' || isDiscountCleared(one),
    'Bu teklife bu arada karar verilmiş; kararın yazılmadı.',
  );
  if (!latest) return;
  const decision = {
    onay: 'reddedildi',
    by: repository.actorName,
    uid: repository.person.id,
    note: answer.reason,
  } as const;
  writeQuoteCancel(repository, latest, {
    ...approvalFields(latest, decision, new Date()),
    ...cancellationFields(repository, answer.reason),
  });
  showSnackMessage('Teklif iptal edildi; işlem kapandı.');
}
