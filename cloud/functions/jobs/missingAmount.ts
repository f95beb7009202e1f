import type { AppointmentRecord } from '#/model/appointment';
import { contract, contractIdFromVisitId } from '#/model/contract';
import { lacksAmount } from '#/model/lacksAmount';
import { type Fields, removed, type Write } from '#/model/writes';
import type { Reader } from '#cloud/functions/reader';

/**
 * Work that a team approves without an amount waits until somebody writes it or says that there is none. Only the
 * approval itself begins this: what is restored from a backup was approved long ago.
 */
export async function missingAmount(
  visit: AppointmentRecord,
  before: Fields | undefined,
  root: string,
  read: Reader,
): Promise<Write[]> {
  const path = `${root}/randevular/${visit.id}`;
  if (visit.isId || visit.teklifId) return visit.tutar ? [{ path, update: { tutar: removed } }] : [];
  const isNowApproved = before && before.kontrol !== 'tamam' && visit.kontrol === 'tamam';
  if (!isNowApproved || visit.tutar || !(await read.document(root))?.isletme) return [];

  const contractId = contractIdFromVisitId(visit.id);
  const agreed = contractId ? await read.record(contract, `${root}/sozlesmeler/${contractId}`) : undefined;
  return lacksAmount(visit, agreed ?? null) ? [{ path, update: { tutar: 'bekliyor' } }] : [];
}
