import type { StatusTone } from '#/kit/statusTone';
import { formatDayMonth } from '#/kit/text/dates';
import { formatPercentTr } from '#/kit/text/numbers';
import type { LabourPriceItem } from '#/model/labourList';
import { type QuoteRecord, quoteCancellation, quoteGrossTotal, quoteNetTotal } from '#/model/quote';
import { labourHasManualPrice } from '#/model/quoteApproval';
import { computeUserRights } from '#/model/rights';
import type { Actor } from '#/model/user';
import { isWithinApproversLimit } from '#/quotes/approval/approvalRules';

interface Banner {
  text: string;
  tone: StatusTone;
  icon: 'block' | 'hourglass' | 'verified' | 'editNote' | 'info';
}

interface BannerViewer extends Actor {
  labourList: readonly LabourPriceItem[];
}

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
  const hasManualPrice = labourHasManualPrice({ ...viewer, draft: quote, opened: null, isRevision: false });
  if (approvalPassesUnderLimitSoon(quote, viewer, hasManualPrice)) {
    const text = 'Onay sınırının altında · birkaç saniye içinde gönderilebilir olur';
    return { text, tone: 'bilgi', icon: 'hourglass' };
  }
  return { text: waitingText(quote, viewer, hasManualPrice), tone: 'uyari', icon: 'hourglass' };
}

function waitingText(quote: QuoteRecord, viewer: BannerViewer, hasManualPrice: boolean): string {
  const manual = hasManualPrice ? ' · işçilikte elle fiyat var' : '';
  const isOver = !isWithinApproversLimit(quote, viewer);
  if (!computeUserRights(viewer.person, viewer.business).approvesQuotes) {
    return isOver
      ? 'Onay bekliyor · indirim yüksek, patron bakacak'
      : `Onay bekliyor · patron ya da müdür bakacak${manual}`;
  }
  if (!isOver) return `${quote.yapan || 'Teklif'} onay istiyor${manual}`;
  const subtotal = quoteGrossTotal(quote);
  const share = subtotal < 1 ? 0 : (quote.indirim * 100) / subtotal;
  return `İndirim ${formatPercentTr(share)}, müdürün sınırının üstünde · patron onaylar`;
}

/** The server lets small quotes go by itself, a moment after they were saved. */
const approvalPassesUnderLimitSoon = (
  quote: QuoteRecord,
  { business }: BannerViewer,
  hasManualPrice: boolean,
) =>
  !quote.onaylayanUid &&
  !hasManualPrice &&
  business.onayEsigi > 0 &&
  quote.indirim === 0 &&
  quoteNetTotal(quote) < business.onayEsigi;

function quoteCancelledText(quote: QuoteRecord): string {
  const { eden = '', sebep = '' } = quoteCancellation(quote) ?? {};
  return `İptal edildi${eden ? ` · ${eden}` : ''}${sebep ? `: ${sebep}` : ''}`;
}
