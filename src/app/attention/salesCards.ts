import type { AttentionView } from '#/app/attention/attentionView';
import type { HomeCard } from '#/app/attention/homeCard';
import { openAttentionGroupPage } from '#/app/attention/pages';
import { salesMeetingPage } from '#/jobs/pages';
import { pushScreen } from '#/kit/pages/pageStack';
import { startOfDay } from '#/kit/text/calendar';
import { formatDateDdMmYyyy, relativeDayAndTime } from '#/kit/text/dates';
import { formatLira } from '#/kit/text/money';
import { sumOf } from '#/kit/text/numbers';
import { once } from '#/kit/text/order';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { isMeetingToFinish } from '#/model/appointmentMarks';
import { type QuoteRecord, quoteNetTotal, quoteNumberLabel } from '#/model/quote';
import {
  approvedOpenQuotes,
  counterSalesToFinish,
  daysToInvoiceDeadline,
  quoteActionSubtitle,
  quotesAwaitingSellerSignature,
  quotesDecidedByOthers,
  quotesDueForDecision,
} from '#/model/quoteLists';
import { plansWork } from '#/model/rights';
import { isSalesRepresentative } from '#/model/user';
import { needsApproverDecision } from '#/quotes/approval/approvalRules';
import { opensQuotes, quotePage } from '#/quotes/pages';
import { knownBeforeAsking, quoteStatusBadge } from '#/quotes/quoteStatus';
import IconDraw from '~icons/ic/outline-draw';
import IconDecided from '~icons/ic/outline-fact-check';
import IconMeeting from '~icons/ic/outline-handshake';
import IconPhoneCallback from '~icons/ic/outline-phone-callback';
import IconSale from '~icons/ic/outline-point-of-sale';
import IconReceipt from '~icons/ic/outline-receipt-long';
import IconTaskAlt from '~icons/ic/outline-task-alt';
import IconVerified from '~icons/ic/outline-verified';

const opensQuote =
  ({ id }: QuoteRecord) =>
  () =>
    pushScreen(quotePage, { quoteId: id });
const priceOf = (quote: QuoteRecord) => formatLira(quoteNetTotal(quote));
const totalOf = (quotes: readonly QuoteRecord[]) => `Toplam ${formatLira(sumOf(quotes, quoteNetTotal))}`;

/** From the quote to its invoice. */
export function salesCards(view: AttentionView): HomeCard[] {
  const { session, business, rights, now, customerOf } = view;
  const approvals = session.quotesAwaitingApproval.value.filter((one) => needsApproverDecision(one, view));
  const decided = quotesDecidedByOthers(session.quoteDrafts.value, view, now);
  const unpaid = counterSalesToFinish(session.quoteDrafts.value, view, now);
  const approved = approvedOpenQuotes(session.sentQuotes.value, view, now);
  // Somebody was called away before he sent his quote: its customer waits for it, also once he works here no more.
  const sentOrForgotten = once(session.quoteDrafts.value, session.sentQuotes.value);
  const toAsk = quotesDueForDecision(sentOrForgotten, view, now);
  const meetings =
    (business.isletme && rights.canSell) || isSalesRepresentative(business)
      ? (session.openAppointments.value ?? []).filter(
          (one) => one.zaman < startOfDay(now) && isMeetingToFinish(one, view, now),
        )
      : [];
  const unsigned =
    business.isletme && rights.canSell
      ? quotesAwaitingSellerSignature(session.salesAwaitingAppointment.value, view, now)
      : [];
  const invoices = (session.salesToAddUp.value ?? [])
    .flatMap((quote) => {
      const daysLeft = daysToInvoiceDeadline(quote, now);
      return daysLeft !== null && daysLeft <= 2 ? [{ quote, daysLeft }] : [];
    })
    .sort((a, b) => a.daysLeft - b.daysLeft);
  const invoicesLate = invoices.filter(({ daysLeft }) => daysLeft < 0).length;

  return [
    {
      kind: 'onay',
      title: 'Onay bekleyen teklifler',
      area: 'SATIŞ',
      icon: IconVerified,
      severity: 'uyari',
      summary: `${approvals.length} teklif onayını bekliyor`,
      detail: totalOf(approvals),
      lines: approvals.map((one) => ({
        key: `onay:${one.id}`,
        title: customerOf(one),
        subtitle: joinNonBlankWithDot([quoteNumberLabel(one), priceOf(one), one.yapan]),
        onTap: opensQuote(one),
      })),
      onTap: opensQuotes('onay'),
    },
    {
      kind: 'onaySonucu',
      title: 'Onay sonucu gelen teklifler',
      area: 'SATIŞ',
      icon: IconDecided,
      severity: 'uyari',
      summary: `${decided.length} teklifin onay sonucu geldi`,
      lines: decided.map((one) => ({
        key: `onaySonucu:${one.id}:${one.onay}`,
        title: customerOf(one),
        subtitle: joinNonBlankWithDot([
          quoteStatusBadge(one, now, false).text,
          one.onayNotu,
          quoteNumberLabel(one),
          priceOf(one),
        ]),
        onTap: opensQuote(one),
      })),
      onTap: openAttentionGroupPage('onaySonucu', 'Onay sonucu gelen teklifler'),
    },
    {
      kind: 'yarimSatis',
      title: 'Yarım kalan perakende satışlar',
      area: 'SATIŞ',
      icon: IconSale,
      severity: 'uyari',
      summary: `${unpaid.length} perakende satış yarım kaldı`,
      lines: unpaid.map((one) => ({
        key: `yarimSatis:${one.id}`,
        title: customerOf(one),
        subtitle: joinNonBlankWithDot(['Ödeme bekliyor', quoteNumberLabel(one), priceOf(one)]),
        onTap: opensQuote(one),
      })),
      onTap: openAttentionGroupPage('yarimSatis', 'Yarım kalan perakende satışlar'),
    },
    {
      kind: 'musteriOnayi',
      title: 'Müşterinin onayladığı teklifler',
      area: 'SATIŞ',
      icon: IconTaskAlt,
      severity: 'uyari',
      summary: `${approved.length} teklif müşteriden onay aldı`,
      lines: approved.map((one) => ({
        key: `musteriOnayi:${one.id}`,
        title: customerOf(one),
        subtitle: quoteActionSubtitle(one, plansWork(view)),
        onTap: opensQuote(one),
      })),
      onTap: openAttentionGroupPage('musteriOnayi', 'Müşterinin onayladığı teklifler'),
    },
    {
      kind: 'donus',
      title: 'Dönüş günü gelen teklifler',
      area: 'SATIŞ',
      icon: IconPhoneCallback,
      severity: 'bilgi',
      summary: `${toAsk.length} teklifin dönüş günü geldi`,
      lines: toAsk.map((one) => ({
        key: `donus:${one.id}:${formatDateDdMmYyyy(one.kararTarihi!)}${one.musteriCevap && `:${one.musteriCevap}`}`,
        title: customerOf(one),
        subtitle: joinNonBlankWithDot([
          knownBeforeAsking(one, now) || 'Sonucu sor',
          quoteNumberLabel(one),
          priceOf(one),
        ]),
        onTap: opensQuote(one),
      })),
      onTap: opensQuotes('donus'),
    },
    {
      kind: 'sozlesme',
      title: 'Sözleşmeyi imzala',
      area: 'SATIŞ',
      icon: IconDraw,
      severity: 'uyari',
      summary: `${unsigned.length} sözleşmede firma imzası eksik`,
      lines: unsigned.map((one) => ({
        key: `sozlesme:${one.id}`,
        title: customerOf(one),
        subtitle: joinNonBlankWithDot(['Müşteri imzaladı', quoteNumberLabel(one), priceOf(one)]),
        onTap: opensQuote(one),
      })),
    },
    {
      kind: 'gorusme',
      title: 'Sonucu yazılmamış görüşmeler',
      area: 'SATIŞ',
      icon: IconMeeting,
      severity: 'uyari',
      summary: `${meetings.length} görüşmenin sonucu yazılmadı`,
      lines: meetings.map((one) => ({
        key: `gorusme:${one.id}`,
        title: customerOf(one),
        subtitle: joinNonBlankWithDot([
          relativeDayAndTime(one.zaman, now),
          one.durum === 'basladi' ? 'Görüşüldü' : 'Sonucu yazılmadı',
        ]),
        onTap: () => pushScreen(salesMeetingPage, { appointmentId: one.id }),
      })),
      onTap: openAttentionGroupPage('gorusme', 'Sonucu yazılmamış görüşmeler'),
    },
    {
      kind: 'fatura',
      title: 'Faturası kesilmemiş satışlar',
      area: 'PARA',
      icon: IconReceipt,
      severity: 'uyari',
      summary:
        invoicesLate === 0
          ? `${invoices.length} satışın fatura süresi doluyor`
          : invoicesLate === invoices.length
            ? `${invoicesLate} satışın fatura süresi geçti`
            : `${invoices.length} satışa fatura kesilmedi · süresi geçen ${invoicesLate}`,
      lines: invoices.map(({ quote, daysLeft }) => ({
        key: `fatura:${quote.id}`,
        title: customerOf(quote),
        subtitle: joinNonBlankWithDot([
          quoteNumberLabel(quote),
          daysLeft < 0 ? `${-daysLeft} gün geçti` : `${daysLeft} gün kaldı`,
        ]),
        onTap: opensQuote(quote),
      })),
      onTap: openAttentionGroupPage('fatura', 'Faturası kesilmemiş satışlar'),
    },
  ];
}
