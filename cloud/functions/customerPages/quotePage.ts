import { createHash } from 'node:crypto';
import { formatDateLong } from '#/kit/text/dates';
import { formatQuantityWithUnit } from '#/kit/text/numbers';
import { isNotBlank } from '#/kit/text/phrases';
import type { CustomerLinkRecord } from '#/model/customerLink';
import { labourLineAmount, labourQuantityText, labourRowLabel } from '#/model/labourLine';
import { lineAmount } from '#/model/lineItem';
import { type QuoteRecord, quoteNetTotal, quoteNumberLabel, quoteValidUntil } from '#/model/quote';
import { businessDisplayName, type UserRecord, vatChoiceOf, vatNotes } from '#/model/user';
import { escaped, page, row, state } from '#cloud/functions/customerPages/page';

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
  const isApproved = approvalDay(quote) !== null;
  const form = hasRunOut ? callForm : answerForm(nonce, offerMark(business, quote), quote.durum === 'kabul');
  return page(
    businessDisplayName(business),
    `Teklif\u00a0${quoteNumberLabel(quote)}`,
    `${hasRunOut ? runOutText : ''}
    ${hasChanged && !isApproved && !hasRunOut ? changedText : stateText(quote, link, hasRunOut)}
    <p>Sayın ${escaped(quote.musteriAd)}</p>
    ${offer(business, quote)}
    <p class="quiet">Teklif ${escaped(formatDateLong(quoteValidUntil(quote)))} tarihine kadar geçerli${hasRunOut ? 'ydi' : 'dir'}.</p>
    ${contract.trim() ? `<pre>${escaped(contract)}</pre>` : ''}
    ${mayAnswer && !isApproved ? form : ''}`,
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
  const vat = vatNotes[vatChoiceOf(quote, business)];
  return `${isNotBlank(quote.aciklama) ? `<h2>${escaped(quote.aciklama)}</h2>` : ''}
    ${isNotBlank(quote.cihazBaslik) ? `<p>Cihaz: ${escaped(quote.cihazBaslik)}</p>` : ''}
    <table>${goods.join('')}${labour.join('')}${discount}${row('Toplam', '', quoteNetTotal(quote))}</table>
    ${vat && `<p class="quiet">${vat}</p>`}
    ${isNotBlank(quote.not) ? `<h3>Not</h3><p class="typed">${escaped(quote.not.trim())}</p>` : ''}`;
}

/**
 * Goes out with the page and comes back with the yes: another device may cost the same, and another contract may be
 * in force. Of that the text that isn't filled in yet: it names the day. Of the page what he reads: an update may set
 * it otherwise while he signs.
 */
export const offerMark = (business: UserRecord, quote: QuoteRecord) =>
  createHash('sha256')
    .update(offer(business, quote).replace(/(<[^>]*>|\s)+/g, ' '))
    .update(quote.sozlesme?.metin || business.sozlesmeMetni)
    .digest('base64url');

const changedText =
  '<p class="state changed" role="alert">Teklif bu arada değişti. Yeni hâli aşağıda; uygunsa yeniden onaylayın.</p>';

const runOutText =
  '<p class="state changed" role="status">Teklifin süresi doldu; güncel fiyat için bizi arayın.</p>';

/** Through this page, or with the contract that he signed when he bought. */
const approvalDay = ({ durum, musteriOnay, sozlesme }: QuoteRecord): Date | null =>
  (musteriOnay ?? (durum === 'kabul' ? sozlesme : null))?.tarih ?? null;

function stateText(quote: QuoteRecord, { cevap }: CustomerLinkRecord, hasRunOut: boolean): string {
  const approved = approvalDay(quote);
  if (approved) return state(`Teklif onaylandı · ${formatDateLong(approved)}`);
  // What he answered before he bought was talked over.
  if (quote.durum === 'kabul') return '';
  if (cevap === 'ara') return state('Cevabınız iletildi: sizi arayacağız.');
  if (cevap !== 'ret') return '';
  const again = hasRunOut ? '' : ' Fikriniz değişirse onaylayabilirsiniz.';
  return state(`Cevabınız iletildi: teklifi istemiyorsunuz.${again}`);
}
const noteField = '<label>Not (isteğe bağlı) <textarea name="aciklama" maxlength="1000"></textarea></label>';

const otherAnswers = `<button name="cevap" value="ara" formnovalidate>Beni arayın</button>
    <button name="cevap" value="ret" formnovalidate>İstemiyorum</button>`;

/** For an offer whose price holds no longer. */
const callForm = `<form method="post">
  ${noteField}
  <div>${otherAnswers}</div>
</form>`;

/** Only a yes needs a name; who has bought is asked for nothing else. A second tap on a slow line sends no more. */
const answerForm = (nonce: string, mark: string, hasBought: boolean) => `<form method="post">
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
    ${hasBought ? '' : otherAnswers}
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
