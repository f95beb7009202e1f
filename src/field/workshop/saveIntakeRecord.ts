import { nextWorkshopIntakeNumber } from '#/data/customerQueries';
import { requestDocumentNumber } from '#/data/dataFunctions';
import { trackPendingWrite } from '#/data/pendingWrites';
import type { DataRepository } from '#/data/repository';
import {
  intakeReadyFields,
  intakeReturnFields,
  type WorkshopIntake,
  workshopIntake,
} from '#/model/workshopIntake';

const label = 'Atölye kaydı';
const wasReturned = 'cihaz bu arada müşteriye geri verilmiş';
const pathOf = (repository: DataRepository, id: string) => repository.path('atolyeKayitlari', id);

/** A team counts together, on the server; 0 when it can't be asked: the number follows when the record arrives. */
export const newIntakeNumber = async (repository: DataRepository): Promise<number> =>
  repository.isBusinessAccount
    ? ((await requestDocumentNumber(repository, 'teslim')) ?? 0)
    : nextWorkshopIntakeNumber(repository);

export const saveIntakeRecord = (repository: DataRepository, intake: WorkshopIntake) =>
  trackPendingWrite([{ path: pathOf(repository, intake.id), set: workshopIntake.whole(intake) }], label);

export const markIntakeReady = (repository: DataRepository, { id }: WorkshopIntake) =>
  trackPendingWrite([{ path: pathOf(repository, id), update: intakeReadyFields }], label, wasReturned);

export const markIntakeReturned = (
  repository: DataRepository,
  { id }: WorkshopIntake,
  signature: Parameters<typeof intakeReturnFields>[0],
) =>
  trackPendingWrite(
    [{ path: pathOf(repository, id), update: intakeReturnFields(signature) }],
    label,
    wasReturned,
  );
