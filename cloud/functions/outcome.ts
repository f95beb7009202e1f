import type { Write } from '#/model/writes';
import { applyWrites } from '#cloud/functions/applyWrites';
import type { Cloud, Message, Transaction } from '#cloud/functions/cloud';
import { Reader } from '#cloud/functions/reader';

/** What a function or trigger decided. It is written in the transaction in which everything was read. */
export interface Outcome {
  writes?: Write[];
  /** Push messages. They wait in `gidenKutusu`, so none is lost or sent for a change that didn't happen. */
  messages?: Message[];
}

export interface Effect extends Outcome {
  /** For sign-ins and messages, which no transaction covers: runs once, after the commit. */
  afterwards?: () => Promise<unknown>;
}

type Transacting = Pick<Cloud, 'database' | 'fieldValues' | 'now'>;

/**
 * Reads and decides in `run`, then writes what it gives, and gives it back. It may run again when somebody wrote in
 * between. `cause` names what happened: the same cause again finds its messages already there.
 */
export const inTransaction = <T>(
  cloud: Transacting,
  run: (read: Reader) => Promise<T & Outcome>,
  cause: string = crypto.randomUUID(),
): Promise<T> =>
  cloud.database.runTransaction(async (transaction) => {
    const outcome = await run(new Reader(cloud, transaction));
    commitOutcome(outcome, cause, transaction, cloud);
    return outcome;
  });

/** For what is decided already. */
export const write = (cloud: Transacting, writes: Write[]) => inTransaction(cloud, async () => ({ writes }));

function commitOutcome(
  { writes = [], messages = [] }: Outcome,
  cause: string,
  transaction: Transaction,
  cloud: Transacting,
): void {
  const outbox = messages.map((message, index): Write => {
    const id = message.once ?? `${cause}_${index}`;
    const { uid, title, body, hedef } = message;
    return { path: `gidenKutusu/${id}`, merge: { uid, baslik: title, govde: body, hedef, zaman: cloud.now } };
  });
  applyWrites([...writes, ...outbox], transaction, cloud);
}
