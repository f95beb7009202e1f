import { askAmount } from '#/cash/askAmount';
import { requestHandoverWrites } from '#/cash/handover/handoverWrites';
import { trackPendingWrite } from '#/data/pendingWrites';
import { newId } from '#/data/query';
import type { DataRepository } from '#/data/repository';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';

/** The holder says how much he gave the office, which then counts it. */
export async function requestCashHandover(repository: DataRepository, proposed: number): Promise<void> {
  const amount = await askAmount({
    title: 'Kasaya teslim et',
    text: 'Muhasebeye ya da patrona verdiğin tutarı yaz. Onlar sayıp onaylayınca kasaya girer.',
    label: 'Teslim ettiğin tutar',
    proposed,
    yes: 'Teslim ettim',
  });
  if (typeof amount !== 'number') return;
  trackPendingWrite(requestHandoverWrites(repository, amount, newId), 'Kasaya teslim');
  showSnackMessage('Teslimin onaya gitti.');
}
