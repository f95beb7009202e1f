import { isIP } from 'node:net';
import { localCloud, webAddress } from '#/platform/deployment';
import type { Exchange } from '#cloud/local/http/route';

/** Where the packed application's pages live on a phone. */
const packedApplication = ['https://localhost', 'capacitor://localhost'];
const thisMachine = ['localhost', '127.0.0.1', '[::1]'];

/**
 * Whether the server is called by a name that only its own people can have given it: an address, a name of the
 * network around it, or one that the deployment names. A stranger can point his own name at this machine, and the
 * browser would take his page for one of ours.
 */
export function isOwnName(host: string): boolean {
  const named = [webAddress(), localCloud()].filter((address) => URL.canParse(address));
  return (
    isIP(host.replace(/^\[|\]$/g, '')) > 0 ||
    !host.includes('.') ||
    host.endsWith('.local') ||
    named.some((address) => new URL(address).hostname === host)
  );
}

/**
 * Whether a page may speak with the server. Pages of strangers must not: a browser in the workshop's network
 * would carry their requests to a server that they can't reach themselves.
 */
export function isWelcome(origin: string, host: string): boolean {
  if (packedApplication.includes(origin)) return true;
  if (!URL.canParse(origin)) return false;
  const { protocol, hostname } = new URL(origin);
  return /^https?:$/.test(protocol) && [host, ...thisMachine].includes(hostname);
}

/** Answers a preflight and refuses strangers: then it says true, and nothing is left to do. */
export function handledByOrigin(exchange: Exchange): boolean {
  const { headers, method, outgoing, url } = exchange;
  if (!isOwnName(url.hostname)) {
    const cure = 'Open it by its address, or set VITE_WEB_ADDRESS to the address with this name.';
    exchange.send(403, `This server doesn't know itself as ${url.hostname}. ${cure}`);
    return true;
  }
  outgoing.setHeader('Vary', 'Origin, Accept-Encoding');
  if (headers.origin !== undefined) {
    if (!isWelcome(headers.origin, url.hostname)) {
      exchange.send(403, 'This origin is not allowed.');
      return true;
    }
    outgoing.setHeader('Access-Control-Allow-Origin', headers.origin);
    outgoing.setHeader('Access-Control-Allow-Credentials', 'true');
    outgoing.setHeader('Access-Control-Expose-Headers', exposed);
  }
  if (method !== 'OPTIONS') return false;
  exchange.send(204, '', {
    'Access-Control-Allow-Methods': 'GET, POST, PUT, PATCH, DELETE',
    'Access-Control-Allow-Headers': headers['access-control-request-headers'] ?? '',
    'Access-Control-Max-Age': '7200',
  });
  return true;
}

const exposed = [
  'X-HTTP-Session-Id',
  'X-Client-Wire-Protocol',
  'X-Goog-Upload-URL',
  'X-Goog-Upload-Status',
  'X-Goog-Upload-Size-Received',
].join(', ');
