import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';

/**
 * A page or dialog may have stood open for an hour. Before an action writes, or opens a message to a customer, it
 * looks at the record once more; `objection` says in a sentence why it must stop, or nothing.
 *
 *     const visit = await asItStands(appointmentAsOfNow(repository, id), visitIsOver);
 *     if (!visit) return;
 *
 * Undefined once the person has read why.
 */
export async function asItStands<T>(
  latest: Promise<T | null>,
  objection: (latest: T) => string | null,
  whenMissing = 'Bu kayıt bu arada silindi.',
): Promise<T | undefined> {
  const record = await latest;
  const reason = record ? objection(record) : whenMissing;
  if (!reason) return record!;
  showSnackMessage(reason);
  return undefined;
}
