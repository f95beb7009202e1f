import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { handledByOrigin } from '#cloud/local/http/origins';
import { Exchange, type Route, type WorksHere } from '#cloud/local/http/route';
import { StatusError } from '#cloud/local/status';

export interface HttpOptions {
  port: number;
  host: string;
}

/** Answers still on their way when the server stops get this long. */
const graceTime = 3_000;

/** Serves the routes, each request for itself: what fails in one harms no other. */
export async function listen(
  routes: readonly Route[],
  { port, host }: HttpOptions,
  worksHere: WorksHere = () => false,
) {
  let closing = false;
  const server = createServer({ keepAliveTimeout: 30_000 }, async (incoming, outgoing) => {
    let exchange: Exchange | undefined;
    try {
      exchange = new Exchange(incoming, outgoing, worksHere);
      if (handledByOrigin(exchange)) return;
      if (closing) {
        exchange.send(503, 'The server stops.', { Connection: 'close' });
        return;
      }
      for (const route of routes) if (await route(exchange)) return;
      throw new StatusError('NOT_FOUND', 'There is nothing at this address.');
    } catch (error) {
      // A client that left in the middle of its request needs no answer.
      if (incoming.destroyed && !incoming.complete) return;
      const refusal =
        error instanceof StatusError ? error : new StatusError('INTERNAL', 'The server failed.');
      if (refusal !== error)
        console.error(`${incoming.method} ${incoming.url?.split('?')[0]} failed:`, error);
      if (outgoing.headersSent) return void outgoing.destroy();
      const { httpCode: code, status, message, details } = refusal;
      const body = JSON.stringify({ error: { code, status, message, details } });
      outgoing.writeHead(code, { 'Content-Type': 'application/json; charset=utf-8' }).end(body);
    }
  });

  await new Promise<void>((resolve, reject) => {
    server.once('error', reject);
    server.listen(port, host, resolve);
  }).catch(({ code, message }: NodeJS.ErrnoException) => {
    throw new Error(
      code === 'EADDRINUSE'
        ? `Port ${port} is taken: another server uses it. Choose one with PORT.`
        : `The server can't listen at ${host}, port ${port} (${message}). Choose others with HOST and PORT.`,
    );
  });
  const { port: chosen } = server.address() as AddressInfo;

  return {
    url: `http://${host.includes(':') ? `[${host}]` : host}:${chosen}`,
    /** From now on nobody gets in. Clients that were let in while the server goes would wait for it in vain. */
    refuseAll() {
      closing = true;
    },
    close: () =>
      new Promise<void>((resolve) => {
        const impatience = setTimeout(() => server.closeAllConnections(), graceTime);
        server.close(() => {
          clearTimeout(impatience);
          resolve();
        });
        server.closeIdleConnections();
      }),
  };
}
