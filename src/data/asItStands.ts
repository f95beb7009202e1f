import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';

/**
 * A page or dialog may have stood open for an hour. Before an action writes, or opens a message to a customer, it
 * looks at the record once more; `objection` says in a sentence why it must stop, or nothing. With a mere `true` the
 * person reads what he would of a record that is gone.
 *
 *     const visit = await asItStands(appointmentAsOfNow(repository, id), visitIsOver);
 *     if (!visit) return;
 *
 * Undefined once the person has read why.
 */
export async function asItStands<T>(
  latest: Promise<T | null>,
  objection: (latest: T) => string | boolean | null = () => null,
  whenGone = 'Bu kayıt bu arada silindi.',
): Promise<T | undefined> {
  const record = await latest;
  const reason = record ? objection(record) : whenGone;
  if (!reason) return record!;
  showSnackMessage(reason === true ? whenGone : reason);
  return undefined;
}
