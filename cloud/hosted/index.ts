import { initializeApp } from 'firebase-admin/app';
import { getAuth } from 'firebase-admin/auth';
import { type BulkWriter, FieldPath, FieldValue, getFirestore, type Query } from 'firebase-admin/firestore';
import { getMessaging } from 'firebase-admin/messaging';
import { getStorage } from 'firebase-admin/storage';
import { onDocumentWrittenWithAuthContext } from 'firebase-functions/firestore';
import { HttpsError, onCall, onRequest } from 'firebase-functions/https';
import { setGlobalOptions } from 'firebase-functions/options';
import { onSchedule } from 'firebase-functions/scheduler';
import type { Fields, Write } from '#/model/writes';
import { functionsRegion, loginDomain, supportPhone } from '#/platform/deployment';
import { callables, dailies, triggers } from '#cloud/functions/all';
import type { Cloud, Messages, Moment } from '#cloud/functions/cloud';
import { customerPage } from '#cloud/functions/customerPages/customerPage';
import { inPieces } from '#cloud/functions/inPieces';
import { runIfLost } from '#cloud/functions/lostAnswer';
import { Refusal } from '#cloud/functions/refusal';
import { handleAll, placeIn } from '#cloud/functions/trigger';
import { restoredMark } from '#cloud/hosted/restoredMark';

initializeApp();
// As much of a processor as the memory asks for: a whole one for each function is more than a new project may have.
setGlobalOptions({ region: functionsRegion, cpu: 'gcf_gen1', maxInstances: 10 });

const messages: Messages = {
  async deliver(tokens, { title, body, hedef }) {
    const message = { tokens, notification: { title, body }, data: { hedef } };
    const { responses } = await getMessaging().sendEachForMulticast(message);
    const gone = 'messaging/registration-token-not-registered';
    return tokens.filter((_, index) => responses[index]?.error?.code === gone);
  },
};

/** Triggers of the hosted cloud can't be silenced, so they look here whether the event is that of a restored record. */
const restored = (path: string, fields: Fields | undefined) =>
  getFirestore().doc(`sessizYazimlar/${restoredMark(path, fields)}`);
/** Longer than any function may take. */
const longestRestore = 15 * 60_000;
/** Until then an event that failed may come again. The database clears away marks whose `bitis` is over. */
const marksKept = 8 * 24 * 3600_000;

const pieceSize = 500;

async function writeQuietly(writes: Iterable<Write> | AsyncIterable<Write>): Promise<void> {
  for await (const piece of inPieces(writes, pieceSize)) await writePieceQuietly(piece);
}

async function writePieceQuietly(writes: readonly Write[]): Promise<void> {
  const since = new Date();
  const mark = { baslangic: since, bitis: new Date(since.getTime() + marksKept) };
  await inBulk(
    writes
      .filter(({ path }) => triggers.some(({ documents }) => placeIn(documents, path)))
      .map(
        (write) => (writer) => writer.set(restored(write.path, 'set' in write ? write.set : undefined), mark),
      ),
  );
  await inBulk(
    writes.map((write) => (writer) => {
      const document = getFirestore().doc(write.path);
      if ('set' in write) return writer.set(document, write.set);
      if ('delete' in write) return writer.delete(document);
      throw new Error('Restored data is set or deleted whole.');
    }),
  );
}

async function inBulk(writes: ((writer: BulkWriter) => Promise<unknown>)[]): Promise<void> {
  const writer = getFirestore().bulkWriter();
  const done = writes.map((write) => write(writer));
  await Promise.all([writer.close(), ...done]);
}

async function wasRestored(path: string, fields: Fields | undefined, at: Date): Promise<boolean> {
  const mark = await restored(path, fields).get();
  const since = mark.exists ? mark.get('baslangic').toMillis() : 0;
  return since <= at.getTime() && at.getTime() < since + longestRestore;
}

/** Each page is a question of its own, about the same moment by the database's own clock. */
function openMoment(): Moment {
  const opened = getFirestore().doc('yedekDurum/son').get();
  // Told where the first page is read.
  opened.catch(() => {});
  return {
    async *pages(list) {
      const { readTime } = await opened;
      const all = (list as Query).orderBy(FieldPath.documentId()).limit(pieceSize);
      let next: Query | undefined = all;
      while (next) {
        const page: Query = next;
        const { docs } = await getFirestore().runTransaction((reading) => reading.get(page), {
          readOnly: true,
          readTime,
        });
        yield docs;
        next = docs.length < pieceSize ? undefined : all.startAfter(docs.at(-1));
      }
    },
    end() {},
  };
}

const cloudAt = (now: Date): Cloud => ({
  database: getFirestore(),
  openMoment,
  fieldValues: FieldValue,
  accounts: getAuth(),
  files: getStorage().bucket(),
  messages,
  writeQuietly,
  now,
  settings: { loginDomain, supportPhone },
});

const calls = callables.map(({ name, seconds, memory, handle }) => {
  const options = { timeoutSeconds: seconds, ...(memory && { memory }) };
  const call = onCall(options, async ({ data, auth, rawRequest }) => {
    const caller = auth && {
      uid: auth.uid,
      signedInAt: auth.token.auth_time,
      secondFactor: auth.token.firebase.sign_in_second_factor,
    };
    try {
      const { headers, res } = rawRequest;
      // The entries before the last are written by the caller himself.
      const device = String(headers['x-forwarded-for'] ?? '')
        .split(',')
        .at(-1)!
        .trim();
      const ifLost = (undo: () => Promise<unknown>) => res && runIfLost(res, undo);
      return await handle({ data, caller, device, ifLost }, cloudAt(new Date()));
    } catch (error) {
      if (!(error instanceof Refusal)) throw error;
      throw new HttpsError(error.code, error.message, error.field && { alan: error.field });
    }
  });
  return [name, call];
});

/** What functions write comes under either name. */
const isServer = ({ authType, authId }: { authType: string; authId?: string }) =>
  ['service_account', 'system'].includes(authType) ||
  (authType === 'unknown' && authId?.endsWith('gserviceaccount.com') === true);

/** One function watches a collection, whatever follows from it: a new project may only have so many. */
const watchers = [...new Set(triggers.map(({ documents }) => documents))].map((document) => {
  const watcher = onDocumentWrittenWithAuthContext({ document, retry: true }, async (event) => {
    if (!event.data) return;
    const [before, after] = [event.data.before.data(), event.data.after.data()];
    const path = event.document;
    const byServer = isServer(event);
    const at = new Date(event.time);
    if (byServer && (await wasRestored(path, after, at))) return;
    const by = (byServer ? await whoCalled(path, at) : event.authId) ?? '';
    await handleAll(triggers, { id: event.id, by, path, before, after }, cloudAt(at));
  });
  const collection = document.split('/').findLast((part) => !part.startsWith('{'));
  return [`${collection}Izle`, watcher];
});

/** Functions write as the server; each call keeps whose it was, when it was and what it wrote. "" for triggers. */
async function whoCalled(path: string, at: Date): Promise<string> {
  const calls = getFirestore().collectionGroup('islenen').where('yazilan', 'array-contains', path);
  const [nearest] = (await calls.get()).docs
    .map((call) => ({ uid: call.get('uid'), away: Math.abs(call.get('zaman').toMillis() - at.getTime()) }))
    .sort((one, other) => one.away - other.away);
  return nearest && nearest.away < 5000 ? nearest.uid : '';
}

/** After half an hour the service ends it, whatever it is at. */
const timeFor = (milliseconds: number) => {
  const end = Date.now() + milliseconds;
  return () => Date.now() < end;
};

const clocks = dailies.map(({ name, at, memory, run }) => {
  const [hour, minute] = at.split(':').map(Number);
  const schedule = `${minute} ${hour} * * *`;
  const options = { schedule, timeZone: 'Europe/Istanbul', timeoutSeconds: 1800, ...(memory && { memory }) };
  return [name, onSchedule(options, () => run(cloudAt(new Date()), timeFor(20 * 60_000)))];
});

/** The addresses that customers get lead here: `firebase.json` says which. */
const pages = onRequest(async ({ method, originalUrl, headers, rawBody }, response) => {
  const url = new URL(originalUrl, 'https://localhost');
  const request = { method, url, userAgent: headers['user-agent'], body: () => rawBody };
  const page = await customerPage(request, cloudAt(new Date()));
  if (page) response.status(page.status).set(page.headers).send(page.html);
  else response.sendStatus(404);
});

// The hosted cloud finds functions by the names under which they are exported, and ours stand in tables.
Object.assign(exports, Object.fromEntries([...calls, ...watchers, ...clocks, ['musteriSayfasi', pages]]));
