import { randomBytes } from 'node:crypto';
import type { Cloud } from '#cloud/functions/cloud';
import { messagePage } from '#cloud/functions/customerPages/page';
import { priceListPage } from '#cloud/functions/customerPages/priceListPage';
import { type CustomerAnswer, openQuoteByLink } from '#cloud/functions/customerPages/quoteByLink';
import { quotePage } from '#cloud/functions/customerPages/quotePage';
import { serviceFormPage } from '#cloud/functions/customerPages/serviceFormPage';
import { Refusal } from '#cloud/functions/refusal';

interface PageRequest {
  method: string;
  url: URL;
  /** The header of that name. */
  userAgent: string | undefined;
  /** What a form sent, only read when there is one. */
  body: () => Buffer | Promise<Buffer>;
}
export interface Page {
  status: number;
  html: string;
  headers: { [name: string]: string };
}

/**
 * What customers see without a sign-in. `/m/KEY`, the address in the message with a quote, shows the quote and takes
 * the answer; `/f/KEY` is the price list that hangs on the wall, `/d/KEY` the code on a service form. Undefined for
 * any other address.
 */
export async function customerPage(
  { method, url, userAgent = '', body }: PageRequest,
  cloud: Pick<Cloud, 'database' | 'fieldValues' | 'now'>,
): Promise<Page | undefined> {
  const [, place, key, ...more] = url.pathname.split('/');
  if (!key || more.length) return undefined;
  const nonce = randomBytes(16).toString('base64');
  const show = (status: number, html: string): Page => ({ status, html, headers: headersWith(nonce) });

  const plainPage = place === 'f' ? priceListPage : place === 'd' ? serviceFormPage : undefined;
  if (plainPage && method === 'GET') {
    const found = await plainPage(cloud, key);
    return show(found ? 200 : 404, found ?? messagePage('Bağlantı geçersiz.'));
  }
  if (place !== 'm' || !['GET', 'POST'].includes(method)) return undefined;
  const link = await openQuoteByLink(cloud, key);

  if (method === 'POST') {
    const answer = readAnswer(new URLSearchParams((await body()).toString('utf8')));
    if (!answer) return show(400, messagePage('Adınızı yazın ya da imzalayın.'));
    let hasChanged: boolean | undefined;
    try {
      hasChanged = (await link?.answer(answer))?.hasChanged;
    } catch (error) {
      if (!(error instanceof Refusal)) throw error;
      const message = 'Çok fazla deneme yapıldı. Biraz sonra yeniden deneyin ya da bizi arayın.';
      return show(429, messagePage(message, await link?.business()));
    }
    // A browser that comes back to the answer to a form asks whether to send it again, as if he ordered twice.
    const headers = {
      Location: `${url.pathname}${hasChanged ? '?degisti' : ''}`,
      'Cache-Control': 'no-store',
    };
    return { status: 303, html: '', headers };
  }
  const isPreview = url.searchParams.has('onizleme');
  const shown = await link?.open({ isSeen: !isPreview && !fetchesPreview.test(userAgent) });
  if (!link) return show(404, messagePage('Bağlantı geçersiz.'));
  if (!shown) {
    const message = 'Bu teklif artık geçerli değil. Yenisi size gelmediyse bizi arayın.';
    return show(404, messagePage(message, await link.business()));
  }
  const hasChanged = url.searchParams.has('degisti');
  return show(200, quotePage(shown, nonce, { mayAnswer: !isPreview, hasChanged }));
}

/** Messengers look at an address while it is being sent, to show what it leads to. */
const fetchesPreview = /^WhatsApp|facebookexternalhit/;

const longestSignature = 120_000;

function readAnswer(form: URLSearchParams): CustomerAnswer | undefined {
  const text = (name: string, most: number) => (form.get(name) ?? '').trim().slice(0, most);
  const answer = (['kabul', 'ara', 'ret'] as const).find((word) => word === form.get('cevap'));
  const image = form.get('imza') ?? '';
  const isPng = image.length <= longestSignature && /^iVBORw0KGgo[\w+/]*={0,2}$/.test(image);
  const name = text('ad', 100);
  const signature = isPng ? image : '';
  if (!answer || (answer === 'kabul' && !name && !signature)) return undefined;
  return { answer, name, note: text('aciklama', 1000), signature, mark: text('gorulen', 100) };
}

const headersWith = (nonce: string) => ({
  'Content-Type': 'text/html; charset=utf-8',
  'Cache-Control': 'no-store',
  'Content-Security-Policy': `default-src 'none'; style-src 'unsafe-inline'; script-src 'nonce-${nonce}'; img-src data:; form-action 'self'; base-uri 'none'; frame-ancestors 'none'`,
  // With "no-referrer" a browser would send the form as from a stranger's page.
  'Referrer-Policy': 'same-origin',
  'X-Content-Type-Options': 'nosniff',
});
