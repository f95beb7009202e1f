import { customerPage } from '#cloud/functions/customerPages/customerPage';
import { openServerDatabase, serverFieldValues } from '#cloud/local/documents/database';
import type { DocumentStore } from '#cloud/local/documents/types';
import type { Route } from '#cloud/local/http/route';

/** The quote, price list and service form that customers open by their address. */
export function customerRoute(store: DocumentStore): Route {
  const database = openServerDatabase(store);
  return async (exchange) => {
    const { method, url, headers } = exchange;
    const cloud = { database, fieldValues: serverFieldValues, now: new Date() };
    const request = { method, url, userAgent: headers['user-agent'], body: () => exchange.body() };
    const page = await customerPage(request, cloud);
    if (page) exchange.send(page.status, page.html, page.headers);
    return page !== undefined;
  };
}
