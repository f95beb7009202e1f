import { download } from '#cloud/local/files/download';
import { type FileStore, md5Of, type Upload } from '#cloud/local/files/fileStore';
import type { FileRecord } from '#cloud/local/files/fileTable';
import { listFiles } from '#cloud/local/files/listFiles';
import { readMultipart } from '#cloud/local/files/multipart';
import { ResumableUploads } from '#cloud/local/files/resumableUploads';
import { uploadedMetadata } from '#cloud/local/files/uploadedMetadata';
import { readJson } from '#cloud/local/http/readJson';
import type { Exchange, Route } from '#cloud/local/http/route';
import { type ReadIdentity, whoAsks } from '#cloud/local/http/whoAsks';
import { limits } from '#cloud/local/limits';
import type { FileFacts, FileGuard } from '#cloud/local/rules/fileGuard';
import type { SignedIn } from '#cloud/local/signedIn';
import { StatusError } from '#cloud/local/status';

const factsOf = ({ headers, metadata }: Upload, size: number): FileFacts => ({
  size,
  contentType: headers.contentType,
  metadata,
});
const recordFacts = (record: FileRecord | undefined) => record && factsOf(record, record.size);

const answerOf = (record: FileRecord, bucket: string) => ({
  name: record.name,
  bucket,
  generation: String(record.createdAt * 1000),
  metageneration: String(record.revision),
  ...record.headers,
  size: String(record.size),
  timeCreated: new Date(record.createdAt).toISOString(),
  updated: new Date(record.updatedAt).toISOString(),
  md5Hash: record.md5,
  downloadTokens: record.token,
  metadata: record.metadata,
});

export function filesRoute(
  store: FileStore,
  guard: FileGuard,
  verifyToken: ReadIdentity,
  now: () => number,
): Route {
  const uploads = new ResumableUploads(now);

  const callerOf = (exchange: Exchange) => whoAsks(exchange.token, verifyToken);

  function existing(name: string): FileRecord {
    const record = store.get(name);
    if (!record) throw new StatusError('NOT_FOUND', 'There is no such file.');
    return record;
  }

  const judgeWrite = (name: string, by: SignedIn | undefined, upload: Upload, size: number) =>
    guard.write(name, by, factsOf(upload, size), recordFacts(store.get(name)));

  async function keep(
    name: string,
    by: SignedIn | undefined,
    upload: Upload,
    content: Buffer,
    md5: unknown,
  ): Promise<FileRecord> {
    if (typeof md5 === 'string' && md5 !== md5Of(content)) {
      throw new StatusError('INVALID_ARGUMENT', 'The bytes were damaged on their way.');
    }
    const judge = () => judgeWrite(name, by, upload, content.length);
    judge();
    return store.put(name, content, upload, judge);
  }

  async function uploadWhole(exchange: Exchange, bucket: string, name: string): Promise<void> {
    const by = callerOf(exchange);
    const body = await exchange.body(limits.upload);
    const { told, content } = readMultipart(exchange.headers['content-type'] ?? '', body);
    const upload = uploadedMetadata(told);
    const { md5Hash } = told as { md5Hash?: unknown };
    exchange.sendJson(answerOf(await keep(name, by, upload, content, md5Hash), bucket));
  }

  async function startUpload(exchange: Exchange, name: string): Promise<void> {
    const by = callerOf(exchange);
    const size = Number(exchange.headers['x-goog-upload-header-content-length']);
    if (!(size >= 0 && size <= limits.upload)) {
      throw new StatusError('INVALID_ARGUMENT', `An upload names its size, at most ${limits.upload} bytes.`);
    }
    const told = readJson((await exchange.body()).toString('utf8') || '{}');
    const upload = uploadedMetadata(told);
    judgeWrite(name, by, upload, size);
    const { md5Hash: md5 } = told as { md5Hash?: unknown };
    const { id } = uploads.start({ name, by, upload, md5, size });
    const address = new URL(exchange.url);
    address.searchParams.set('upload_id', id);
    exchange.send(200, '', { 'X-Goog-Upload-Status': 'active', 'X-Goog-Upload-URL': address.href });
  }

  async function continueUpload(exchange: Exchange, bucket: string, id: string): Promise<void> {
    const running = uploads.get(id);
    const command = String(exchange.headers['x-goog-upload-command']);
    if (command.includes('upload')) {
      const bytes = await exchange.body(limits.upload);
      uploads.add(running, Number(exchange.headers['x-goog-upload-offset']), bytes);
    }
    if (command.includes('finalize')) {
      const content = uploads.finish(running);
      try {
        const record = await keep(running.name, running.by, running.upload, content, running.md5);
        exchange.sendJson(answerOf(record, bucket), 200, { 'X-Goog-Upload-Status': 'final' });
      } catch (error) {
        uploads.forget(running);
        throw error;
      }
      return;
    }
    exchange.send(200, '', {
      'X-Goog-Upload-Status': running.finished ? 'final' : 'active',
      'X-Goog-Upload-Size-Received': String(running.received),
    });
  }

  async function answerFile(exchange: Exchange, bucket: string, name: string): Promise<boolean> {
    const { method, url } = exchange;
    if (method === 'GET' && url.searchParams.get('alt') === 'media') {
      const record = store.get(name);
      const token = url.searchParams.get('token');
      if (!record || !token || !store.opens(token, record)) guard.read(name, callerOf(exchange));
      await download(exchange, store, existing(name));
    } else if (method === 'GET') {
      guard.read(name, callerOf(exchange));
      exchange.sendJson(answerOf(existing(name), bucket));
    } else if (method === 'PATCH') {
      const by = callerOf(exchange);
      const told = await exchange.json();
      const record = existing(name);
      const upload = uploadedMetadata(told, record);
      judgeWrite(name, by, upload, record.size);
      exchange.sendJson(answerOf(store.change(record, upload), bucket));
    } else if (method === 'DELETE') {
      guard.delete(name, callerOf(exchange), recordFacts(store.get(name)));
      await store.remove(existing(name));
      exchange.send(204);
    } else {
      return false;
    }
    return true;
  }

  async function answerBucket(exchange: Exchange, bucket: string): Promise<boolean> {
    const { method, url, headers } = exchange;
    if (method === 'GET') {
      guard.list(url.searchParams.get('prefix') ?? '', callerOf(exchange));
      exchange.sendJson(listFiles(store, bucket, url.searchParams));
      return true;
    }
    if (method !== 'POST') return false;
    const id = url.searchParams.get('upload_id');
    const name = checkedName(url.searchParams.get('name') ?? '');
    if (id) await continueUpload(exchange, bucket, id);
    else if (headers['x-goog-upload-protocol'] === 'resumable') await startUpload(exchange, name);
    else await uploadWhole(exchange, bucket, name);
    return true;
  }

  return async (exchange) => {
    const [, bucket, name] = /^\/v0\/b\/([^/]+)\/o(?:\/([^/]+))?$/.exec(exchange.url.pathname) ?? [];
    if (!bucket) return false;
    return name
      ? answerFile(exchange, decode(bucket), checkedName(decode(name)))
      : answerBucket(exchange, decode(bucket));
  };
}

function decode(part: string): string {
  try {
    return decodeURIComponent(part);
  } catch {
    throw new StatusError('INVALID_ARGUMENT', 'The address is not well encoded.');
  }
}

function checkedName(name: string): string {
  if (!name || Buffer.byteLength(name) > limits.fileName) {
    throw new StatusError('INVALID_ARGUMENT', `A file's name has 1 to ${limits.fileName} bytes.`);
  }
  return name;
}
