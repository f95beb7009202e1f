import { pipeline } from 'node:stream/promises';
import { byteRange } from '#cloud/local/files/byteRange';
import type { FileStore } from '#cloud/local/files/fileStore';
import type { FileRecord, ServedHeaders } from '#cloud/local/files/fileTable';
import { servedHeaders } from '#cloud/local/files/uploadedMetadata';
import type { Exchange } from '#cloud/local/http/route';
import { StatusError } from '#cloud/local/status';

export async function download(exchange: Exchange, store: FileStore, record: FileRecord): Promise<void> {
  const range = byteRange(exchange.headers.range, record.size);
  if (range === 'none') {
    exchange.send(416, '', { 'Content-Range': `bytes */${record.size}` });
    return;
  }
  const handle = await store.open(record);
  if (!handle) throw new StatusError('NOT_FOUND', 'The file was removed.');

  const [start, end] = range ?? [0, record.size - 1];
  const told = Object.entries(record.headers).map(([key, value]) => [
    servedHeaders[key as keyof ServedHeaders],
    value,
  ]);
  exchange.outgoing.writeHead(range ? 206 : 200, {
    'Cache-Control': 'private, max-age=0',
    ...Object.fromEntries(told),
    'Accept-Ranges': 'bytes',
    'Content-Length': end - start + 1,
    ...(range && { 'Content-Range': `bytes ${start}-${end}/${record.size}` }),
    // The application may live at the same address: a script in a file that somebody sent would run as it.
    // Browsers can't show a PDF under this policy, and run its scripts apart anyway.
    ...(record.headers.contentType !== 'application/pdf' && {
      'Content-Security-Policy': "script-src 'none'",
    }),
    'X-Content-Type-Options': 'nosniff',
  });
  if (record.size === 0) {
    await handle.close();
    exchange.outgoing.end();
    return;
  }
  try {
    await pipeline(handle.createReadStream({ start, end }), exchange.outgoing);
  } catch (error) {
    // The reader went away: nobody is left to tell.
    if ((error as NodeJS.ErrnoException).code !== 'ERR_STREAM_PREMATURE_CLOSE') throw error;
  }
}
