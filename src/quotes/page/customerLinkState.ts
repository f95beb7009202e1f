import type { StatusTone } from '#/kit/statusTone';
import { formatDayMonthTime } from '#/kit/text/dates';
import type { CustomerLinkRecord } from '#/model/customerLink';
import type { QuoteRecord } from '#/model/quote';

interface CustomerLinkState {
  text: string;
  tone: StatusTone;
  icon: 'verified' | 'callback' | 'block' | 'link' | 'eye';
}

const moment = (date: Date | null) => (date ? ` · ${formatDayMonthTime(date)}` : '');

/** What the customer did with the page that he was sent. Off line only the offer may know of his yes. */
export function customerLinkState(link: CustomerLinkRecord, quote: QuoteRecord): CustomerLinkState {
  const { musteriOnay: signature } = quote;
  const when = moment(link.cevapTarihi);
  const said = link.cevapNotu ? `: ${link.cevapNotu}` : '';
  switch (signature ? 'kabul' : link.cevap) {
    case 'kabul': {
      const answer = signature?.imza ? 'Müşteri imzaladı' : 'Müşteri bağlantıdan onayladı';
      const name = signature?.ad ? `: ${signature.ad}` : '';
      const note = link.cevap === 'kabul' && link.cevapNotu ? ` · Not: ${link.cevapNotu}` : '';
      const text = `${answer}${name}${signature ? moment(signature.tarih) : when}${note}`;
      return { text, tone: 'tamam', icon: 'verified' };
    }
    case 'ara':
      return awaitsCall(link, quote)
        ? { text: `Müşteri aranmak istiyor${when}${said}`, tone: 'uyari', icon: 'callback' }
        : { text: `Müşteri aranmak istedi${when}${said}`, tone: 'bilgi', icon: 'callback' };
    case 'ret':
      return { text: `Müşteri istemiyor${when}${said}`, tone: 'sonuk', icon: 'block' };
    case '':
      return openingState(link, quote.durum !== 'taslak');
  }
}

/** Only a quote that was sent learns of his answer, and loses it once somebody has called him. */
function awaitsCall({ cevapTarihi }: CustomerLinkRecord, { durum, musteriCevap, sonucTarihi }: QuoteRecord) {
  if (durum === 'taslak') return true;
  // What he wanted before he bought was talked over.
  if (durum === 'kabul') return cevapTarihi !== null && sonucTarihi !== null && cevapTarihi > sonucTarihi;
  return musteriCevap !== '';
}

function openingState({ acilisSayisi, sonAcilis }: CustomerLinkRecord, isSent: boolean): CustomerLinkState {
  if (acilisSayisi < 1) {
    const text = isSent
      ? 'Müşteri bağlantısı gönderildi, henüz açılmadı'
      : 'Müşteri bağlantısı hazır · henüz gönderilmedi';
    return { text, tone: 'sonuk', icon: 'link' };
  }
  const last = sonAcilis ? ` · son ${formatDayMonthTime(sonAcilis)}` : '';
  const times = acilisSayisi >= 2 ? ` (${acilisSayisi} kez)` : '';
  return { text: `Müşteri bağlantıyı açtı${last}${times}`, tone: 'bilgi', icon: 'eye' };
}
