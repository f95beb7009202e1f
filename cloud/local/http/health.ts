import type { Route } from '#cloud/local/http/route';

/** Tells a phone that the server is back, so that it needn't wait for its own next try. */
export const healthRoute: Route = async (exchange) => {
  if (exchange.url.pathname !== '/saglik') return false;
  exchange.send(204, '', { 'Cache-Control': 'no-store' });
  return true;
};
