import { appointmentAsOfNow } from '#/data/appointmentQueries';
import { asItStands } from '#/data/asItStands';
import type { DataRepository } from '#/data/repository';
import type { AppointmentRecord } from '#/model/appointment';
import { visitIsOver } from '#/model/appointmentState';

export const notYours = 'Bu iş artık sende değil; ofis başkasına vermiş.';

/** For a technician: a visit that the office has given to a colleague he can't even read. */
export const ownVisitAsItStands = (
  repository: DataRepository,
  id: string,
): Promise<AppointmentRecord | undefined> =>
  asItStands(
    appointmentAsOfNow(repository, id),
    (latest) => visitIsOver(latest) ?? latest.atananUid !== repository.person.id,
    notYours,
  );
