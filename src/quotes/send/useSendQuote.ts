import { useState } from 'react';
import { useAppState } from '#/account/appState';
import { asItStands } from '#/data/asItStands';
import { trackPendingWrite } from '#/data/pendingWrites';
import { quoteAsOfNow } from '#/data/quoteQueries';
import { useBusy } from '#/kit/controls/useBusy';
import { confirmAction } from '#/kit/dialogs/confirmAction';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { buildWhatsAppLink } from '#/kit/outside/outside';
import { usePage } from '#/kit/pages/usePage';
import { printPdf, reportPdfFailure, sharePdf } from '#/kit/pdf/sendPdf';
import { normalizePhoneForWhatsApp } from '#/kit/text/phones';
import type { CustomerRecord } from '#/model/customer';
import type { CustomerLinkRecord } from '#/model/customerLink';
import { type QuoteRecord, quoteHasMoved } from '#/model/quote';
import { openOutside } from '#/platform/links';
import { quotePdfFileName } from '#/quotes/pdf/quotePdfTexts';
import { customerApprovalLinkFor } from '#/quotes/send/customerQuoteLink';
import { withPriceThatHolds, writePriceThatHolds } from '#/quotes/send/priceThatHolds';
import { quoteLinkMessage, quoteShareText } from '#/quotes/send/quoteMessages';
import { changesOnceSent, mayMarkQuoteSent, sendRefusal } from '#/quotes/send/sendRules';

/** What goes with the quote. */
interface Enclosed {
  customer: CustomerRecord | undefined;
  link: CustomerLinkRecord | null | undefined;
  pdfOf: (quote: QuoteRecord) => Promise<Uint8Array<ArrayBuffer>>;
}

/** The ways in which a quote reaches its customer. */
export function useSendQuote(quote: QuoteRecord, onceRead: () => Promise<Enclosed>) {
  const session = useAppState();
  const { repository } = session;
  const page = usePage();
  const [busy, runOnce] = useBusy();
  const [kind, setKind] = useState<'message' | 'document'>('message');
  const path = repository.path('teklifler', quote.id);
  const letterWith = (sent: QuoteRecord, customer: Enclosed['customer']) => ({
    quote: sent,
    business: repository.business,
    isCompany: customer?.isletme ?? false,
  });

  async function markQuoteSentAfterShare() {
    const latest = await quoteAsOfNow(repository, quote.id);
    const update = latest ? changesOnceSent(latest, repository, new Date()) : {};
    if (Object.keys(update).length > 0) trackPendingWrite([{ path, update }], 'Teklif');
  }

  async function shareDocument(sent: QuoteRecord, link: string | undefined, { customer, pdfOf }: Enclosed) {
    const text = quoteShareText(letterWith(sent, customer), link);
    const isShared = await sharePdf(await pdfOf(sent), quotePdfFileName(sent), text);
    if (!isShared || !page.isOpen() || !mayMarkQuoteSent(quote, repository)) return;
    // The phone doesn't tell whether the file arrived anywhere.
    const isSent = await confirmAction({
      title: 'Teklifi gönderdin mi?',
      text: 'PDF müşteriye gittiyse teklif "Gönderildi" olur; müşterinin cevabını sonra girersin.',
      no: 'Göndermedim',
      yes: 'Gönderdim',
      destructive: false,
    });
    if (isSent && page.isOpen()) await markQuoteSentAfterShare();
  }

  async function sendMessage(sent: QuoteRecord, link: string, { customer }: Enclosed) {
    const number = normalizePhoneForWhatsApp(customer?.tel);
    if (!(await openOutside(buildWhatsAppLink(number, quoteLinkMessage(letterWith(sent, customer), link))))) {
      showSnackMessage('WhatsApp açılamadı. "PDF paylaş" ile gönderebilirsin.');
      return;
    }
    if (!page.isOpen()) return;
    if (!number) showSnackMessage("Müşterinin numarası kayıtlı değil; WhatsApp'ta kişiyi seç.");
    await markQuoteSentAfterShare();
  }

  const send = (as: 'message' | 'document') =>
    runOnce(async () => {
      const refusal = sendRefusal(quote, repository);
      if (refusal) return showSnackMessage(refusal);
      const sent = await withPriceThatHolds(quote, session);
      if (!sent) return;
      setKind(as);
      try {
        const enclosed = await onceRead();
        const mayAsk = repository.rights.canSell || enclosed.link?.anahtar;
        const link = mayAsk ? await customerApprovalLinkFor(quote, enclosed.link) : undefined;
        // The link may have taken seconds, or been refused for the very reason.
        const isStanding = await asItStands(
          quoteAsOfNow(repository, quote.id),
          (latest) => sendRefusal(latest, repository) ?? quoteHasMoved(latest, quote),
        );
        if (!isStanding || !page.isOpen()) return;
        if (sent !== quote) writePriceThatHolds(sent, session);
        if (link && as === 'message') await sendMessage(sent, link, enclosed);
        else await shareDocument(sent, link, enclosed);
      } catch (error) {
        reportPdfFailure(error);
      }
    });

  return {
    busy,
    /** What is being prepared while busy. */
    kind,
    sendQuoteWhatsApp: () => send('message'),
    shareQuotePdf: () => send('document'),
    printQuotePdf: () => printPdf(async () => (await onceRead()).pdfOf(quote), quotePdfFileName(quote)),
  };
}
export type QuoteSending = ReturnType<typeof useSendQuote>;
