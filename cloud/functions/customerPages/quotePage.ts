import { createHash } from 'node:crypto';
import { formatDateLong } from '#/kit/text/dates';
import { formatLira } from '#/kit/text/money';
import { formatQuantityWithUnit } from '#/kit/text/numbers';
import { digitsOf, formatPhoneTr } from '#/kit/text/phones';
import { isNotBlank } from '#/kit/text/phrases';
import type { CustomerLinkRecord } from '#/model/customerLink';
import { labourLineAmount, labourQuantityText, labourRowLabel } from '#/model/labourLine';
import { lineAmount } from '#/model/lineItem';
import { type QuoteRecord, quoteNetTotal, quoteNumberLabel, quoteValidUntil } from '#/model/quote';
import { businessDisplayName, type UserRecord, vatNotes } from '#/model/user';

interface Shown {
  business: UserRecord;
  quote: QuoteRecord;
  link: CustomerLinkRecord;
  /** "" when the business signs none. */
  contract: string;
  /** The price held until a day that is over, and nobody has bought. */
  hasRunOut: boolean;
}

/** Where a customer reads his quote and answers it. `hasChanged`: since he read what he said yes to. */
export function quotePage(
  { business, quote, link, contract, hasRunOut }: Shown,
  nonce: string,
  { mayAnswer, hasChanged }: { mayAnswer: boolean; hasChanged: boolean },
) {
  return page(
    `${businessDisplayName(business)} · Teklif\u00a0${quoteNumberLabel(quote)}`,
    `${hasRunOut ? runOutText : ''}
    ${hasChanged ? changedText : stateText(quote, link, hasRunOut)}
    <p>Sayın ${escaped(quote.musteriAd)}</p>
    ${offer(business, quote)}
    <p class="quiet">Teklif ${escaped(formatDateLong(quoteValidUntil(quote)))} tarihine kadar geçerli${hasRunOut ? 'ydi' : 'dir'}.</p>
    ${contract.trim() ? `<pre>${escaped(contract)}</pre>` : ''}
    ${mayAnswer && !quote.musteriOnay ? (hasRunOut ? callForm : answerForm(nonce, offerMark(business, quote))) : ''}`,
    business,
  );
}

/** What a yes is given to: the work, each line, the total, whether VAT comes on top, and the conditions. */
function offer(business: UserRecord, quote: QuoteRecord): string {
  const labour = quote.iscilikKalemleri.map((line) =>
    row(line.ad, labourQuantityText(line), labourLineAmount(line)),
  );
  if (labour.length === 0 && quote.iscilik > 0) labour.push(row(labourRowLabel(business), '', quote.iscilik));
  const goods = quote.malzemeler.map((line) =>
    row(line.ad, formatQuantityWithUnit(line.birim, line.miktar), lineAmount(line)),
  );
  const discount = quote.indirim > 0 ? row('İndirim', '', -quote.indirim) : '';
  const vat = vatNotes[business.fiyatKdv];
  return `${isNotBlank(quote.aciklama) ? `<h2>${escaped(quote.aciklama)}</h2>` : ''}
    ${isNotBlank(quote.cihazBaslik) ? `<p>Cihaz: ${escaped(quote.cihazBaslik)}</p>` : ''}
    <table>${goods.join('')}${labour.join('')}${discount}${row('Toplam', '', quoteNetTotal(quote))}</table>
    ${vat && `<p class="quiet">${vat}</p>`}
    ${isNotBlank(quote.not) ? `<h3>Not</h3><p class="typed">${escaped(quote.not.trim())}</p>` : ''}`;
}

/**
 * Goes out with the page and comes back with the yes: another device may cost the same, and another contract may be
 * in force. Of that the text that isn't filled in yet: it names the day.
 */
export const offerMark = (business: UserRecord, quote: QuoteRecord) =>
  createHash('sha256')
    .update(offer(business, quote))
    .update(quote.sozlesme?.metin || business.sozlesmeMetni)
    .digest('base64url');

const changedText =
  '<p class="state changed" role="alert">Teklif bu arada değişti. Yeni hali aşağıda; uygunsa yeniden onaylayın.</p>';

const runOutText =
  '<p class="state changed" role="status">Teklifin süresi doldu; güncel fiyat için bizi arayın.</p>';

export const messagePage = (message: string, business?: UserRecord) => page(message, '', business);

function stateText({ musteriOnay }: QuoteRecord, { cevap }: CustomerLinkRecord, hasRunOut: boolean): string {
  if (musteriOnay) return state(`Teklif onaylandı · ${formatDateLong(musteriOnay.tarih)}`);
  if (cevap === 'ara') return state('Cevabınız iletildi: sizi arayacağız.');
  if (cevap !== 'ret') return '';
  const again = hasRunOut ? '' : ' Fikriniz değişirse onaylayabilirsiniz.';
  return state(`Cevabınız iletildi: teklifi istemiyorsunuz.${again}`);
}
export const state = (text: string) => `<p class="state" role="status">${escaped(text)}</p>`;

/** With logo and number of the business, when it is the page of one. */
export const page = (
  title: string,
  content: string,
  business?: Pick<UserRecord, 'firmaTel' | 'logo'>,
) => `<!doctype html>
<html lang="tr">
<meta charset="utf-8">
<meta name="viewport" content="width=device-width">
<title>${escaped(title)}</title>
<style>
  :root { color-scheme: light dark; --page: #f5f0e8; --line: #d6cab9; --accent: #7e5a26; --onAccent: #fff; --done: #daf2e4; --news: #fbe6c2 }
  @media (prefers-color-scheme: dark) {
    :root { --page: #12100e; --line: #51463b; --accent: #d9b77a; --onAccent: #2a1e0c; --done: #123325; --news: #43310f }
  }
  body { font: 16px/1.5 system-ui; margin: 0; background: var(--page); overflow-wrap: anywhere }
  header { background: #1f1c19; color: #ebddc2 }
  header div, main { max-width: 640px; margin: auto; padding: 16px }
  header div { display: flex; flex-wrap: wrap; align-items: center; gap: 0 16px }
  header img { max-width: 96px; height: 48px; object-fit: contain; border-radius: 8px; background: #fff }
  h1 { flex: 1; min-width: 240px; font-size: 20px; margin: 0 } h1 span { white-space: nowrap } header a { color: inherit; padding: 12px 0; white-space: nowrap }
  h2 { font-size: 20px; margin: 0 0 16px } table + h2 { margin-top: 32px } h3 { font-size: 16px; margin: 16px 0 0 }
  table { width: 100%; border-collapse: collapse }
  td { padding: 8px 0; border-top: 1px solid var(--line) }
  td + td { text-align: right; white-space: nowrap; padding-left: 16px }
  table:not(.list) tr:last-child { font-weight: 700; font-size: 20px }
  small, .quiet { display: block; font-size: 14px; opacity: .75 }
  .state { padding: 12px 16px; border-radius: 12px; background: var(--done); font-weight: 600 }
  .changed { background: var(--news) }
  .typed { margin: 0; white-space: pre-line }
  pre { white-space: pre-wrap; font: 14px/1.5 system-ui; padding: 16px; border: 1px solid var(--line); border-radius: 12px }
  label, .signature { display: block; margin: 16px 0 }
  input, textarea, canvas { display: block; box-sizing: border-box; border: 1px solid var(--line); border-radius: 12px }
  input, textarea { width: 100%; padding: 12px; font: inherit }
  canvas { width: 100%; background: #fff; touch-action: none }
  button { font: inherit; font-weight: 600; min-height: 48px; padding: 8px; border-radius: 12px;
    border: 1px solid var(--accent); color: var(--accent); background: none }
  form div { display: grid; grid-template-columns: 1fr 1fr; gap: 12px }
  .signature button { min-height: 44px; padding: 8px 12px 8px 0; border: 0; font-size: 14px }
  [value=kabul] { grid-column: 1 / 3 } form div button:first-child { color: var(--onAccent); background: var(--accent) }
</style>
<header><div>${business?.logo ? `<img src="data:image/*;base64,${escaped(business.logo)}" alt="">` : ''}<h1>${escaped(title).replace(/\S+$/, '<span>$&</span>')}</h1>${business ? phoneLink(business.firmaTel) : ''}</div></header>
<main>${content}</main>
</html>`;

const phoneLink = (phone: string) =>
  digitsOf(phone) ? `<a href="tel:${phone.replace(/[^\d+]/g, '')}">${escaped(formatPhoneTr(phone))}</a>` : '';

export const row = (label: string, quantity: string, amount: number) =>
  textRow(label, formatLira(amount), quantity);
export const textRow = (label: string, value: string, note = '') =>
  `<tr><td>${escaped(label)}<small>${escaped(note)}</small></td><td>${escaped(value)}</td></tr>`;

const noteField = '<label>Not (isteğe bağlı) <textarea name="aciklama" maxlength="1000"></textarea></label>';

/** For an offer whose price holds no longer. */
const callForm = `<form method="post">
  ${noteField}
  <div>
    <button name="cevap" value="ara">Beni arayın</button>
    <button name="cevap" value="ret">İstemiyorum</button>
  </div>
</form>`;

/** Only a yes needs a name. A second tap on a slow line sends nothing more. */
const answerForm = (nonce: string, mark: string) => `<form method="post">
  <label>Ad soyad <input name="ad" maxlength="100" autocomplete="name" required></label>
  ${noteField}
  <p class="signature">İmza (isteğe bağlı)
    <canvas width="640" height="280" role="img" aria-label="İmza alanı"></canvas>
    <button type="button">Temizle</button>
  </p>
  <input type="hidden" name="imza">
  <input type="hidden" name="gorulen" value="${mark}">
  <div>
    <button name="cevap" value="kabul">Onaylıyorum</button>
    <button name="cevap" value="ara" formnovalidate>Beni arayın</button>
    <button name="cevap" value="ret" formnovalidate>İstemiyorum</button>
  </div>
</form>
<script nonce="${nonce}">
  const form = document.forms[0];
  const canvas = document.querySelector('canvas');
  const pen = canvas.getContext('2d');
  pen.lineWidth = 4;
  pen.lineCap = pen.lineJoin = 'round';
  const place = ({ offsetX, offsetY }) => {
    const scale = canvas.width / canvas.clientWidth;
    return [offsetX * scale, offsetY * scale];
  };
  canvas.onpointerdown = (event) => { pen.beginPath(); pen.moveTo(...place(event)); };
  canvas.onpointermove = (event) => {
    if (!event.buttons) return;
    pen.lineTo(...place(event));
    pen.stroke();
    form.imza.value = canvas.toDataURL('image/png').split(',')[1];
  };
  document.querySelector('.signature button').onclick = () => {
    pen.clearRect(0, 0, canvas.width, canvas.height);
    form.imza.value = '';
  };
  let isSent = false;
  form.onsubmit = (event) => {
    if (isSent) event.preventDefault();
    isSent = true;
  };
  window.onpageshow = () => { isSent = false; };
</script>`;

const signs: { [sign: string]: string } = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;' };
const escaped = (text: string) => text.replace(/[&<>"]/g, (sign) => signs[sign]!);
