import { isMap } from '#/model/record';
import type { Fields } from '#/model/writes';
import type { Cloud, Message } from '#cloud/functions/cloud';
import { type Effect, inTransaction } from '#cloud/functions/outcome';
import type { Reader } from '#cloud/functions/reader';

/** A document that was written, made or deleted. */
export interface DocumentEvent {
  /** Stays the same when the event arrives a second time. */
  id: string;
  /** Who wrote; "" for the server. */
  by: string;
  path: string;
  /** The uid of the business whose document it is, "" for documents outside of a business. */
  business: string;
  documentId: string;
  before: Fields | undefined;
  after: Fields | undefined;
}

export interface Trigger {
  name: string;
  /** "users/{business}/stok/{id}" or "gorusmeler/{id}" */
  documents: string;
  handle(event: DocumentEvent, cloud: Cloud): Promise<void>;
}

/**
 * What follows by itself from a written document. Events may come twice and out of order. Whatever an effect
 * writes is marked in `islenen` in the same transaction, so a second run finds the mark and writes nothing.
 * `repeats: 'anew'` spares the mark where the writes are worked out from what is stored now, whatever the event.
 */
export function trigger(definition: {
  name: string;
  documents: string;
  repeats?: 'anew';
  run: (event: DocumentEvent, read: Reader, cloud: Cloud) => Promise<Effect | undefined>;
}): Trigger {
  const { name, documents, repeats, run } = definition;
  return {
    name,
    documents,
    async handle(event, cloud) {
      const cause = `${name}_${event.id}`;
      const mark = `${event.business ? `users/${event.business}/` : ''}islenen/${cause}`;
      const decide = async (read: Reader): Promise<Effect> => {
        if (repeats !== 'anew' && (await read.document(mark))) return {};
        const effect = await run(event, read, cloud);
        if (!effect) return {};
        const { writes = [], messages = [], afterwards } = effect;
        const done = { path: mark, set: { zaman: cloud.now } };
        return {
          writes: repeats === 'anew' ? writes : [...writes, done],
          messages: await forTheTeam(messages, event, read),
          afterwards,
        };
      };
      const { afterwards } = await inTransaction(cloud, decide, cause);
      await afterwards?.();
    },
  };
}

/**
 * Nobody needs to be told what he did himself. And a record may still name somebody who has left, or a phone write
 * anybody's name into it: what happens in a business is told to its own people alone.
 */
async function forTheTeam(messages: Message[], { by, business }: DocumentEvent, read: Reader) {
  const others = messages.filter(({ uid }) => uid !== by || uid === '');
  if (others.length === 0 || !business) return others;
  const team = (await read.document(`users/${business}`))?.ekip;
  return others.filter(
    ({ uid }) => uid === '' || uid === business || (isMap(team) && Object.hasOwn(team, uid)),
  );
}

/** All that follows from one event. What fails keeps nothing else from being done, and the event has to come again. */
export async function handleAll(
  triggers: readonly Trigger[],
  event: Omit<DocumentEvent, 'business' | 'documentId'>,
  cloud: Cloud,
): Promise<void> {
  let failure: unknown;
  for (const { name, documents, handle } of triggers) {
    const place = placeIn(documents, event.path);
    if (!place) continue;
    try {
      await handle({ ...event, ...place }, cloud);
    } catch (error) {
      failure = error;
      console.error(`Trigger ${name} failed for ${event.path}:`, error);
    }
  }
  if (failure) throw failure;
}

/** The event's place as its pattern names it, or undefined when the pattern means other documents. */
export function placeIn(
  documents: string,
  path: string,
): { business: string; documentId: string } | undefined {
  const names = documents.split('/');
  const segments = path.split('/');
  if (names.length !== segments.length) return undefined;
  if (!names.every((name, index) => name.startsWith('{') || name === segments[index])) return undefined;
  const business = names.indexOf('{business}');
  return { business: business < 0 ? '' : segments[business]!, documentId: segments.at(-1)! };
}
