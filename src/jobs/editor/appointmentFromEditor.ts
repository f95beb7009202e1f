import { type AppointmentForm, chosenAppointmentTime } from '#/jobs/editor/appointmentForm';
import {
  type EditorRights,
  meetingSalespersonUid,
  salespersonName,
  technicianReadsNote,
} from '#/jobs/editor/editorRights';
import type { AppointmentEditorProps } from '#/jobs/pages';
import { type AppointmentRecord, appointment, customerOnVisit } from '#/model/appointment';
import { courseOnceMoved } from '#/model/appointmentSteps';
import { type CustomerDeviceRecord, deviceWithPlace } from '#/model/device';
import { currentActorName } from '#/model/rights';
import type { Actor } from '#/model/user';

const hour = 3_600_000;

interface PlannedVisit extends Actor {
  id: string;
  form: AppointmentForm;
  opened: AppointmentEditorProps;
  devices: readonly CustomerDeviceRecord[];
  rights: EditorRights;
  now: Date;
}

/** The appointment as the page shows it, but for the depot's list. */
export function appointmentFromEditor(planned: PlannedVisit): AppointmentRecord {
  const { id, form, opened, rights, person, now } = planned;
  const { customer, appointment: before, quote } = opened;
  const isMeeting = form.tur === 'gorusme';
  const salesperson = meetingSalespersonUid(rights, person, form.salespersonUid);
  const visit: AppointmentRecord = {
    ...(before ?? appointment.read(id, {}, now)),
    ...form,
    id,
    musteriId: customer.id,
    ...customerOnVisit(customer),
    ...(technicianReadsNote(rights, form.tur) && { musteriNot: customer.not }),
    satisciUid: (isMeeting && salesperson) || customer.satisciUid,
    kontrolListesi: form.tur === 'is' ? form.checklist : null,
    sozZamani: promisedTime(form.promisedHours, before, now),
    malzemeListesi: form.tur === 'kesif' ? [] : form.materials,
    cihazBaslik: deviceTitleOf(planned),
    zaman: chosenAppointmentTime(form),
    aciklama: form.aciklama.trim(),
    teklifId: before?.teklifId ?? quote?.id ?? null,
    ...(isMeeting ? salespersonFields(planned, salesperson) : technicianFields(form)),
  };
  // A promise that is made with the new day is for that day.
  const promise = form.promisedHours ? { sozZamani: visit.sozZamani } : {};
  return { ...visit, ...(before && courseOnceMoved(before, visit)), ...promise };
}

export function promisedTime(
  hours: number | null,
  before: AppointmentRecord | undefined,
  now: Date,
): Date | null {
  if (hours === null) return before?.sozZamani ?? null;
  return hours === 0 ? null : new Date(now.getTime() + hours * hour);
}

const technicianFields = ({ assignee }: AppointmentForm) => ({
  atananUid: assignee.uid,
  atananAd: assignee.uid ? assignee.name : '',
});

const salespersonFields = ({ rights, person, business }: PlannedVisit, uid: string | null) => ({
  atananUid: uid,
  atananAd: rights.choosesSalesperson ? salespersonName(business, uid) : currentActorName(person, business),
});

/** A device that has been deleted, or that this person can't see, keeps the name it had. */
function deviceTitleOf({ form, opened, devices }: PlannedVisit): string {
  const { appointment: before, quote, sourceVisit } = opened;
  const device = devices.find((one) => one.id === form.cihazId);
  if (device) return deviceWithPlace(device);
  const known = [before, quote, sourceVisit].filter((one) => one !== undefined);
  if (form.cihazId) return known.find((one) => one.cihazId === form.cihazId)?.cihazBaslik ?? '';
  return form.deviceWasCleared ? '' : (known[0]?.cihazBaslik ?? '');
}
