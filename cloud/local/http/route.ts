import type { IncomingHttpHeaders, IncomingMessage, ServerResponse } from 'node:http';
import { constants, gzip } from 'node:zlib';
import { arrives, hasArrived } from '#cloud/local/http/arriving';
import { readJson } from '#cloud/local/http/readJson';
import { limits } from '#cloud/local/limits';
import { StatusError } from '#cloud/local/status';

/**
 * A service of the local cloud: answers the request and says true, or leaves it to the next one with false.
 * What it throws becomes an error answer: a `StatusError` as it says, anything else "INTERNAL". The headers
 * that let pages of other origins read the answer are already set, and `OPTIONS` is answered for everybody.
 */
export type Route = (exchange: Exchange) => Promise<boolean>;

/** Whether a token is that of somebody who works here. */
export type WorksHere = (token: string | undefined) => boolean;

/** Sent byte by byte, a request would take many times its size: so many parts become one. */
const mostParts = 1000;

/** Characters. What is shorter fits into a few packets anyway. */
const worthPacking = 5000;

/** One request and its answer. */
export class Exchange {
  readonly method: string;
  /** Its `pathname` is still percent-encoded. The host is the one by which the client reached the server. */
  readonly url: URL;
  readonly headers: IncomingHttpHeaders;

  constructor(
    readonly incoming: IncomingMessage,
    readonly outgoing: ServerResponse,
    private readonly worksHere: WorksHere,
  ) {
    this.method = incoming.method ?? 'GET';
    this.headers = incoming.headers;
    const host = incoming.headers.host ?? 'localhost';
    const scheme = incoming.headers['x-forwarded-proto'] === 'https' ? 'https' : 'http';
    const address = `${scheme}://${host}${incoming.url}`;
    if (!incoming.url?.startsWith('/') || !URL.canParse(address)) {
      throw new StatusError('INVALID_ARGUMENT', 'The address of the request is broken.');
    }
    this.url = new URL(address);
  }

  /** The network address of whoever asks. A proxy on this machine, which adds TLS, says for whom it does. */
  get device(): string {
    const peer = this.incoming.socket.remoteAddress ?? '';
    const isOwnProxy = /^(::1$|(::ffff:)?127\.)/.test(peer);
    const told = isOwnProxy ? String(this.headers['x-forwarded-for'] ?? '') : '';
    return told.split(',').at(-1)!.trim() || peer;
  }

  /** The identity token, sent as "Bearer …" or, by the file client, as "Firebase …". */
  get token(): string | undefined {
    return /^(?:Bearer|Firebase) (.+)$/.exec(this.headers.authorization ?? '')?.[1];
  }

  accepts(encoding: 'br' | 'gzip'): boolean {
    return String(this.headers['accept-encoding'] ?? '').includes(encoding);
  }

  /** A service may take long requests: from strangers it gets none. */
  async body(most = limits.request, worksHere = () => this.worksHere(this.token)): Promise<Buffer> {
    const limit = most > limits.request && !worksHere() ? limits.request : most;
    const parts: Buffer[] = [];
    let size = 0;
    try {
      // Too much is read to its end, though not kept: who still sends doesn't hear the refusal.
      for await (const part of this.incoming) {
        size += part.length;
        if (size > limit) continue;
        parts.push(part);
        if (parts.length === mostParts) parts.push(Buffer.concat(parts.splice(0)));
        // The oldest would often be a technician's photo on a bad line. Strangers never get a higher limit.
        if (limit <= limits.request) arrives(this.incoming, part.length);
      }
    } finally {
      hasArrived(this.incoming);
    }
    if (size > limit) throw new StatusError('INVALID_ARGUMENT', `The request is larger than ${limit} bytes.`);
    return Buffer.concat(parts);
  }

  /** The body as JSON: still whatever the sender wished to send. */
  async json(limit = limits.request): Promise<unknown> {
    return readJson((await this.body(limit)).toString('utf8'));
  }

  send(status: number, body: string | Buffer = '', headers: { [name: string]: string } = {}): void {
    this.outgoing.writeHead(status, {
      ...(status !== 204 && { 'Content-Length': Buffer.byteLength(body) }),
      ...headers,
    });
    this.outgoing.end(this.method === 'HEAD' ? undefined : body);
  }

  /** What is long goes packed to those who work here: strangers could keep the processor busy with it. */
  sendJson(value: unknown, status = 200, more: { [name: string]: string } = {}): void {
    const text = JSON.stringify(value);
    const headers = { 'Content-Type': 'application/json; charset=utf-8', ...more };
    if (text.length < worthPacking || !this.accepts('gzip') || !this.worksHere(this.token)) {
      this.send(status, text, headers);
      return;
    }
    gzip(text, { level: constants.Z_BEST_SPEED }, (error, packed) => {
      if (error) this.send(status, text, headers);
      else this.send(status, packed, { ...headers, 'Content-Encoding': 'gzip' });
    });
  }
}

/** A part of an address, as it was before it was encoded. */
export function decodedPart(part: string): string {
  try {
    return decodeURIComponent(part);
  } catch {
    throw new StatusError('INVALID_ARGUMENT', 'The address of the request is broken.');
  }
}
