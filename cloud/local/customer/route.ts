import { randomBytes } from 'node:crypto';
import { priceListPage } from '#cloud/local/customer/priceListPage';
import { type CustomerAnswer, openQuoteByLink } from '#cloud/local/customer/quoteByLink';
import { messagePage, quotePage } from '#cloud/local/customer/quotePage';
import { serviceFormPage } from '#cloud/local/customer/serviceFormPage';
import type { DocumentStore } from '#cloud/local/documents/types';
import { decodedPart, type Exchange, type Route } from '#cloud/local/http/route';

/**
 * `/m/KEY`, the address in the message with a quote: here one can play the customer who opens and answers it.
 * `/f/KEY` is the price list that hangs on the wall, `/d/KEY` the code on a service form. The pages that real
 * customers see belong to the web application.
 */
export function customerRoute(store: DocumentStore): Route {
  return async (exchange) => {
    const [, place, key, ...more] = exchange.url.pathname.split('/');
    if (!key || more.length) return false;
    const nonce = randomBytes(16).toString('base64');
    const plainPage = place === 'f' ? priceListPage : place === 'd' ? serviceFormPage : undefined;
    if (plainPage && exchange.method === 'GET') {
      const found = plainPage(store, decodedPart(key), new Date());
      return show(exchange, found ? 200 : 404, found ?? messagePage('Bağlantı geçersiz.'), nonce);
    }
    if (place !== 'm' || !['GET', 'POST'].includes(exchange.method)) return false;
    const link = openQuoteByLink(store, decodedPart(key), new Date());
    const isPreview = exchange.url.searchParams.has('onizleme');

    const isAnswer = exchange.method === 'POST';
    if (isAnswer) {
      const answer = readAnswer(new URLSearchParams((await exchange.body()).toString('utf8')));
      if (!answer) return show(exchange, 400, messagePage('Adınızı yazın ya da imzalayın.'), nonce);
      await link?.answer(answer);
    }
    // The page tells what the answer is now: on a slow line the same one comes twice.
    const shown = await link?.open({ isPreview: isPreview || isAnswer });
    if (!shown) {
      const reason = link ? 'Bu teklif artık geçerli değil; yenisi için bizi arayın.' : 'Bağlantı geçersiz.';
      return show(exchange, 404, messagePage(reason), nonce);
    }
    return show(exchange, 200, quotePage(shown, nonce, !isPreview), nonce);
  };
}

const longestSignature = 120_000;

function readAnswer(form: URLSearchParams): CustomerAnswer | undefined {
  const text = (name: string, most: number) => (form.get(name) ?? '').trim().slice(0, most);
  const answer = (['kabul', 'ara', 'ret'] as const).find((word) => word === form.get('cevap'));
  const image = form.get('imza') ?? '';
  const isPng = image.length <= longestSignature && /^iVBORw0KGgo[\w+/]*={0,2}$/.test(image);
  const name = text('ad', 100);
  const signature = isPng ? image : '';
  if (!answer || (answer === 'kabul' && !name && !signature)) return undefined;
  return { answer, name, note: text('aciklama', 1000), signature };
}

function show(exchange: Exchange, status: number, html: string, nonce: string): true {
  exchange.send(status, html, {
    'Content-Type': 'text/html; charset=utf-8',
    'Cache-Control': 'no-store',
    'Content-Security-Policy': `default-src 'none'; style-src 'unsafe-inline'; script-src 'nonce-${nonce}'; form-action 'self'; base-uri 'none'; frame-ancestors 'none'`,
    // With "no-referrer" a browser would send the form as from a stranger's page.
    'Referrer-Policy': 'same-origin',
    'X-Content-Type-Options': 'nosniff',
  });
  return true;
}
