import type { StatusTone } from '#/kit/statusTone';
import { formatDayMonth } from '#/kit/text/dates';
import { formatPercentTr } from '#/kit/text/numbers';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { type QuoteRecord, quoteCancellation, quoteGrossTotal } from '#/model/quote';
import { approvalReasonsText, passesUnseen, type QuoteUnderEdit } from '#/model/quoteApproval';
import { computeUserRights } from '#/model/rights';
import { isWithinApproversLimit } from '#/quotes/approval/approvalRules';

interface Banner {
  text: string;
  tone: StatusTone;
  icon: 'block' | 'hourglass' | 'verified' | 'editNote' | 'info';
}

type BannerViewer = Pick<QuoteUnderEdit, 'person' | 'business' | 'labourList' | 'stockCards'>;

/** Who has to look at the quote, or what he said. Nothing when there is nothing to say. */
export function approvalBanner(quote: QuoteRecord, viewer: BannerViewer): Banner | null {
  const { durum, onay, onaylayan, onayNotu, onayTarihi } = quote;
  const by = onaylayan ? ` · ${onaylayan}` : '';
  const note = onayNotu ? `: ${onayNotu}` : '';
  if (durum === 'iptal') return { text: quoteCancelledText(quote), tone: 'sonuk', icon: 'block' };
  switch (onay) {
    case 'bekliyor':
      return durum === 'taslak' ? waitingBanner(quote, viewer) : null;
    case 'onaylandi': {
      const day = onayTarihi ? ` · ${formatDayMonth(onayTarihi)}` : '';
      return { text: `Onaylandı${by}${day}`, tone: 'tamam', icon: 'verified' };
    }
    case 'revize':
      return { text: `Düzeltme istendi${by}${note}`, tone: 'uyari', icon: 'editNote' };
    case 'reddedildi':
      return { text: `Onaylanmadı${by}${note}`, tone: 'sonuk', icon: 'block' };
    case 'sinirAlti': {
      const reason = onayNotu || 'tutar onay sınırının altında';
      return { text: `Onay gerekmedi · ${reason}`, tone: 'tamam', icon: 'verified' };
    }
    case '': {
      const mayApprove = computeUserRights(viewer.person, viewer.business).approvesQuotes;
      if (mayApprove || durum !== 'taslak') return null;
      const text = 'Onaya gönderilmedi · müşteriye gitmeden önce onay gerekir';
      return { text, tone: 'bilgi', icon: 'info' };
    }
  }
}

function waitingBanner(quote: QuoteRecord, viewer: BannerViewer): Banner {
  if (passesUnseen(quote, viewer)) {
    const text = 'Onay sınırının altında · birkaç saniye içinde gönderilebilir olur';
    return { text, tone: 'bilgi', icon: 'hourglass' };
  }
  return { text: waitingText(quote, viewer), tone: 'uyari', icon: 'hourglass' };
}

function waitingText(quote: QuoteRecord, viewer: BannerViewer): string {
  const withReasons = (text: string) => joinNonBlankWithDot([text, approvalReasonsText(quote, viewer)]);
  const isOver = !isWithinApproversLimit(quote, viewer);
  if (!computeUserRights(viewer.person, viewer.business).approvesQuotes) {
    return isOver
      ? 'Onay bekliyor · indirim yüksek, patron bakacak'
      : withReasons('Onay bekliyor · patron ya da müdür bakacak');
  }
  if (!isOver) return withReasons(`${quote.yapan || 'Teklif'} onay istiyor`);
  const subtotal = quoteGrossTotal(quote);
  const share = subtotal < 1 ? 0 : (quote.indirim * 100) / subtotal;
  return `İndirim ${formatPercentTr(share)}, müdürün sınırının üstünde · patron onaylar`;
}

function quoteCancelledText(quote: QuoteRecord): string {
  const { eden = '', sebep = '' } = quoteCancellation(quote) ?? {};
  return `İptal edildi${eden ? ` · ${eden}` : ''}${sebep ? `: ${sebep}` : ''}`;
}
