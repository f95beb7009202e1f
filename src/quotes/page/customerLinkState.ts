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
export function customerLinkState(
  link: CustomerLinkRecord,
  { musteriOnay: signature, musteriCevap, durum }: QuoteRecord,
): CustomerLinkState {
  const isSent = durum !== 'taslak';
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
      // A draft never learns of his answer, so it can't tell that somebody has called him.
      return isSent && !musteriCevap
        ? { text: `Müşteri aranmak istedi${when}${said}`, tone: 'bilgi', icon: 'callback' }
        : { text: `Müşteri aranmak istiyor${when}${said}`, tone: 'uyari', icon: 'callback' };
    case 'ret':
      return { text: `Müşteri istemiyor${when}${said}`, tone: 'sonuk', icon: 'block' };
    case '':
      return openingState(link, isSent);
  }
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
