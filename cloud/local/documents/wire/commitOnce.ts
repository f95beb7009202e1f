import { createHash } from 'node:crypto';
import { pathOfName, readInput } from '#cloud/local/documents/names';
import type { Change, CommitResult, DocumentStore, Micros, WireWrite } from '#cloud/local/documents/types';
import type { Guard } from '#cloud/local/rules/guard';
import { worksHere } from '#cloud/local/rules/worksHere';
import type { SignedIn } from '#cloud/local/signedIn';
import { StatusError } from '#cloud/local/status';

/** What has happened on a client's stream. */
export interface StreamPast {
  /** A batch that came again took effect again: those after it come again too, and have to as well. */
  hasRedone: boolean;
}

/**
 * When an answer gets lost the client sends its batch again, without a word that it is the same one. It is
 * recognised by its content, until the client has read the answer.
 */
export function commitOnce(
  store: DocumentStore,
  guard: Guard,
  writes: WireWrite[],
  by: SignedIn | undefined,
  past: StreamPast,
): { result: CommitResult; whenRead: () => void } {
  const uid = by?.uid ?? '';
  const [isMarked, isSum] = readInput(() => [writes.some(carriesMark), writes.some(adds)]);
  // Strangers could fill the disk with answers that they never read.
  const keepsNoAnswer = !worksHere(store, by);
  const options = {
    by: uid,
    check: (changes: Change[], checked: WireWrite[], time: Micros) => guard.write(changes, checked, time, by),
    // Without a mark, adding 1 today looks like the 1 of yesterday whose answer nobody read.
    ...((isMarked || !isSum) && { repeatKey: `${uid}:${hashOf(writes)}` }),
    keepsNoAnswer,
  };
  const whenRead = () => {
    if (options.repeatKey && !keepsNoAnswer) store.forgetRepeat(options.repeatKey);
  };
  const before = store.time;
  let result = store.commit(writes, options);
  const isRepeat = result.time <= before;
  const undone = isRepeat ? writes.filter((write, i) => !stillStands(store, write, result.results[i])) : [];
  if (undone.length > 0 && !isMarked) {
    // Switched on, off by somebody else, and on again: that is a new wish. Or an old one that the client's next
    // batch had overtaken: then that one follows.
    // What is refused now took effect then, and its answer is the one that got lost.
    const redone = unlessRefused(() => store.commit(writes, { ...options, again: true }));
    result = redone ?? result;
    past.hasRedone ||= redone !== undefined;
  } else if (past.hasRedone) for (const write of undone) redo(write);
  return { result, whenRead };

  /** Whatever it adds has been added already. */
  function redo({ updateTransforms, ...write }: WireWrite) {
    const others = updateTransforms?.filter((transform) => transform.increment === undefined);
    const again = [{ ...write, ...(others && { updateTransforms: others }) }];
    // Else others have gone on from there.
    unlessRefused(() => store.commit(again, { by: uid, check: options.check }));
  }
}

/** The rules, or a document that has gone, refuse for good. After a full disk the client has to come again. */
function unlessRefused(commit: () => CommitResult): CommitResult | undefined {
  try {
    return commit();
  } catch (error) {
    if (error instanceof StatusError && !['RESOURCE_EXHAUSTED', 'UNAVAILABLE'].includes(error.status)) return;
    throw error;
  }
}

const hashOf = (writes: WireWrite[]) => createHash('sha256').update(JSON.stringify(writes)).digest('base64');

/**
 * The application adds the removal of a field "_" + a fresh id to each change of a document. Older versions do so only
 * where they add to numbers.
 */
const carriesMark = ({ updateMask }: WireWrite) =>
  updateMask?.fieldPaths?.some((path) => /^_[0-9a-f]{32}$/.test(path)) ?? false;

const adds = ({ updateTransforms }: WireWrite) =>
  updateTransforms?.some((transform) => transform.increment !== undefined) ?? false;

function stillStands(
  store: DocumentStore,
  write: WireWrite,
  done: CommitResult['results'][number] | undefined,
) {
  if (write.verify) return true;
  const document = store.get(pathOfName(write.delete ?? write.update?.name));
  if (write.delete) return !document;
  if (!document) return false;
  // Nobody wishes for the same new document twice: what has changed in it since is a colleague's correction.
  const madeIt = !write.updateMask && document.createTime === done?.updateTime;
  return madeIt || document.updateTime === done?.updateTime;
}
