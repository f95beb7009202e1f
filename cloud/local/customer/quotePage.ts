import { formatDateLong } from '#/kit/text/dates';
import { formatLira } from '#/kit/text/money';
import { formatQuantityWithUnit } from '#/kit/text/numbers';
import { lineAmount } from '#/model/lineItem';
import { type QuoteRecord, quoteNetTotal, quoteNumberLabel } from '#/model/quote';
import type { UserRecord } from '#/model/user';

interface Shown {
  business: UserRecord;
  quote: QuoteRecord;
  /** "" when the business signs none. */
  contract: string;
}

/** A plain page to answer a quote by hand, in place of the one that the web application has for customers. */
export function quotePage({ business, quote, contract }: Shown, nonce: string, mayAnswer: boolean): string {
  const lines = quote.malzemeler.map((line) =>
    row(`${line.ad}, ${formatQuantityWithUnit(line.birim, line.miktar)}`, lineAmount(line)),
  );
  if (quote.iscilik > 0) lines.push(row('İşçilik', quote.iscilik));
  if (quote.indirim > 0) lines.push(row('İndirim', -quote.indirim));
  const answered = quote.musteriOnay
    ? `<p><b>Teklif onaylandı · ${escaped(formatDateLong(quote.musteriOnay.tarih))}</b></p>`
    : '';
  return page(
    `${business.firmaAdi} · ${quoteNumberLabel(quote)}`,
    `<p>${escaped(quote.musteriAd)}</p>
    <table>${lines.join('')}${row('Toplam', quoteNetTotal(quote))}</table>
    ${contract.trim() ? `<pre>${escaped(contract)}</pre>` : ''}
    ${answered || (mayAnswer ? answerForm(nonce) : '')}`,
  );
}

export const messagePage = (message: string) => page(message, '');

const page = (title: string, content: string) => `<!doctype html>
<html lang="tr">
<meta charset="utf-8">
<meta name="viewport" content="width=device-width">
<title>${escaped(title)}</title>
<style>
  :root { color-scheme: light dark }
  body { font: 16px/1.5 system-ui; max-width: 640px; margin: 24px auto; padding: 0 16px }
  table { width: 100% } td + td { text-align: right } tr:last-child { font-weight: 700 }
  pre { white-space: pre-wrap } label { display: block; margin: 12px 0 }
  input, textarea { width: 100%; box-sizing: border-box; font: inherit }
  canvas { display: block; border: 1px solid; background: #fff; touch-action: none }
  button { font: inherit; padding: 8px 16px; margin: 0 8px 8px 0 }
</style>
<h1>${escaped(title)}</h1>
${content}
</html>`;

const row = (label: string, amount: number) =>
  `<tr><td>${escaped(label)}</td><td>${escaped(formatLira(amount))}</td></tr>`;

const answerForm = (nonce: string) => `<form method="post">
  <label>Ad soyad <input name="ad" maxlength="100"></label>
  <label>Not <textarea name="aciklama" maxlength="1000"></textarea></label>
  <label>İmza <canvas width="320" height="120"></canvas></label>
  <input type="hidden" name="imza">
  <button name="cevap" value="kabul">Onaylıyorum</button>
  <button name="cevap" value="ara">Beni arayın</button>
  <button name="cevap" value="ret">İstemiyorum</button>
</form>
<script nonce="${nonce}">
  const canvas = document.querySelector('canvas');
  const pen = canvas.getContext('2d');
  canvas.onpointerdown = (event) => { pen.beginPath(); pen.moveTo(event.offsetX, event.offsetY); };
  canvas.onpointermove = (event) => {
    if (!event.buttons) return;
    pen.lineTo(event.offsetX, event.offsetY);
    pen.stroke();
    document.forms[0].imza.value = canvas.toDataURL('image/png').split(',')[1];
  };
</script>`;

const signs: { [sign: string]: string } = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;' };
const escaped = (text: string) => text.replace(/[&<>"]/g, (sign) => signs[sign]!);
