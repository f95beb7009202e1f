import { callFunction } from '#/data/cloudFunctions';
import type { DataRepository } from '#/data/repository';
import { whileBusy } from '#/kit/dialogs/whileBusy';

/**
 * Whether a customer of somebody else has this number: only a seller's phone doesn't know them all. Where the server
 * doesn't answer at once, she goes on as if nobody had it.
 */
export async function isOnCardOfOthers(repository: DataRepository, tel: string): Promise<boolean> {
  if (!repository.salesScopeUid) return false;
  try {
    const answer = await whileBusy(
      'Numaraya bakılıyor…',
      callFunction('numaraKayitli', { tel }, { seconds: 4 }),
    );
    return answer.var;
  } catch (error) {
    console.error('Numaraya bakılamadı: ', error);
    return false;
  }
}
