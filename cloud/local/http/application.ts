import { createHash } from 'node:crypto';
import { readFile, stat } from 'node:fs/promises';
import { extname, join, normalize, sep } from 'node:path';
import { promisify } from 'node:util';
import { brotliCompress, constants, gzip } from 'node:zlib';
import { decodedPart, type Exchange, type Route } from '#cloud/local/http/route';

const types: { [extension: string]: string } = {
  '.css': 'text/css; charset=utf-8',
  '.html': 'text/html; charset=utf-8',
  '.ico': 'image/x-icon',
  '.jpg': 'image/jpeg',
  '.js': 'text/javascript; charset=utf-8',
  '.json': 'application/json; charset=utf-8',
  '.map': 'application/json; charset=utf-8',
  '.png': 'image/png',
  '.svg': 'image/svg+xml',
  '.ttf': 'font/ttf',
  '.txt': 'text/plain; charset=utf-8',
  '.wasm': 'application/wasm',
  '.webmanifest': 'application/manifest+json',
  '.woff': 'font/woff',
  '.woff2': 'font/woff2',
};
const compressible = /^text|json|javascript|svg|ttf|wasm/;

/** The page speaks with this server only: the database client would also test its connection at a stranger's. */
const policy = [
  "default-src 'self'",
  "script-src 'self' 'wasm-unsafe-eval'",
  "style-src 'self' 'unsafe-inline'",
  "img-src 'self' data: blob:",
  "font-src 'self' data:",
  "connect-src 'self' data: blob:",
  "worker-src 'self' blob:",
  "frame-src 'self' blob:",
  "object-src 'none'",
  "base-uri 'none'",
  "form-action 'self'",
  "frame-ancestors 'none'",
].join('; ');

interface AppFile {
  changed: number;
  plain: Buffer;
  packed: { br: Buffer; gzip: Buffer } | undefined;
  headers: { [name: string]: string };
}

/** The built application: its files, and its one page for every address within it. */
export function applicationRoute(folder: string): Route {
  const root = normalize(`${folder}${sep}`);
  const files = new Map<string, Promise<AppFile>>();

  async function find(name: string): Promise<AppFile | undefined> {
    const path = join(root, name);
    if (!path.startsWith(root) || path.includes('\0')) return undefined;
    const found = await stat(path).catch(() => undefined);
    if (!found?.isFile()) return undefined;
    const known = await files.get(path);
    if (known?.changed === found.mtimeMs) return known;
    // The promise is kept, so that a file is packed once however many ask for it.
    const file = load(path, found.mtimeMs);
    files.set(path, file);
    file.catch(() => files.delete(path));
    return file;
  }

  return async (exchange) => {
    if (exchange.method !== 'GET' && exchange.method !== 'HEAD') return false;
    const name = decodedPart(exchange.url.pathname);
    // An address without an ending is a page of the application, which knows itself what to show.
    const file = (await find(name)) ?? (extname(name) === '' ? await find('index.html') : undefined);
    if (!file) return false;
    send(exchange, file);
    return true;
  };
}

async function load(path: string, changed: number): Promise<AppFile> {
  const plain = await readFile(path);
  const type = types[extname(path)] ?? 'application/octet-stream';
  const isNamedByContent = /[/\\]assets[/\\][^/\\]+-[\w-]{8,}\.\w+$/.test(path);
  const packed = compressible.test(type) ? await pack(plain) : undefined;
  return {
    changed,
    plain,
    packed,
    headers: {
      'Content-Type': type,
      'Cache-Control': isNamedByContent ? 'public, max-age=31536000, immutable' : 'no-cache',
      ETag: `"${createHash('sha256').update(plain).digest('base64url')}"`,
      'X-Content-Type-Options': 'nosniff',
      ...(type.startsWith('text/html') && {
        'Content-Security-Policy': policy,
        'Referrer-Policy': 'no-referrer',
      }),
    },
  };
}

async function pack(plain: Buffer) {
  // Better qualities take ten times as long for a two-hundredth less.
  const params = { [constants.BROTLI_PARAM_QUALITY]: 7, [constants.BROTLI_PARAM_SIZE_HINT]: plain.length };
  const [br, zipped] = await Promise.all([
    promisify(brotliCompress)(plain, { params }),
    promisify(gzip)(plain),
  ]);
  return { br, gzip: zipped };
}

function send(exchange: Exchange, { plain, packed, headers }: AppFile) {
  if (exchange.headers['if-none-match'] === headers.ETag) return exchange.send(304, '', headers);
  const encoding = packed && (['br', 'gzip'] as const).find((name) => exchange.accepts(name));
  exchange.send(200, encoding ? packed[encoding] : plain, {
    ...headers,
    ...(encoding && { 'Content-Encoding': encoding }),
  });
}
