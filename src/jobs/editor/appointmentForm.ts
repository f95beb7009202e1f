import type { AppointmentKind, EditorRights } from '#/jobs/editor/editorRights';
import { mergedGoods } from '#/jobs/mergedGoods';
import type { AppointmentEditorProps } from '#/jobs/pages';
import type { TimeOfDay } from '#/kit/dialogs/pickTime';
import { addDays, atTime, clockOf, isSameDay, startOfDay } from '#/kit/text/calendar';
import { splitCommaList } from '#/kit/text/phrases';
import { toLowerCaseTr } from '#/kit/text/turkish';
import type { AppointmentRecord } from '#/model/appointment';
import type { Assignee } from '#/model/appointmentSteps';
import type { Checklist } from '#/model/checklist';
import type { CustomerDeviceRecord } from '#/model/device';
import { type MaterialLine, newMaterialLine } from '#/model/materialLine';
import { type QuoteRecord, quoteNumberLabel } from '#/model/quote';
import { currentActorName, salesStaffChoices } from '#/model/rights';
import type { Trades } from '#/model/serviceCategories/lookups';
import { onlyDeviceMaintained } from '#/model/serviceCategories/onlyDeviceMaintained';
import { canTakeWork } from '#/model/technicianWhoLeft';
import { type Actor, isEmployeeUser, type UserRecord } from '#/model/user';

/** What was chosen and typed on the page. */
export interface AppointmentForm {
  tur: AppointmentKind;
  /** Midnight of the visit's day. */
  day: Date;
  time: TimeOfDay;
  /** A time that the person chose himself isn't moved to the next free hour any more. */
  timeIsChosen: boolean;
  sure: number;
  cihazId: string | null;
  /** Taken off by hand: the older title goes too. */
  deviceWasCleared: boolean;
  assignee: Assignee;
  salespersonUid: string | null;
  oncelik: AppointmentRecord['oncelik'];
  /** Hours from now within which somebody will be there; 0 promises nothing, null leaves what was promised. */
  promisedHours: number | null;
  checklist: Checklist | null;
  materials: MaterialLine[];
  aciklama: string;
}

export const nobody: Assignee = { uid: null, name: '' };

/** Only who is offered goes there: he may have left since he was chosen, or do other work. */
export function withWhoIsOffered(form: AppointmentForm, business: UserRecord): AppointmentForm {
  const { assignee, salespersonUid } = form;
  return {
    ...form,
    assignee: assignee.uid && canTakeWork(business, assignee.uid) ? assignee : nobody,
    salespersonUid: salesStaffChoices(business).some(({ key }) => key === salespersonUid)
      ? salespersonUid
      : null,
  };
}

/** Until somebody takes it off. */
export function withOnlyDevice(
  form: AppointmentForm,
  devices: readonly CustomerDeviceRecord[],
  trades: Trades,
): AppointmentForm {
  const namesNone = form.tur === 'is' && !form.cihazId && !form.deviceWasCleared;
  return namesNone ? { ...form, cihazId: onlyDeviceMaintained(form.aciklama, devices, trades) } : form;
}

export const openingForm = (
  opened: AppointmentEditorProps,
  planner: Actor,
  rights: EditorRights,
  now: Date,
): AppointmentForm => withWhoIsOffered(firstForm(opened, planner, rights, now), planner.business);

function firstForm(
  { customer, appointment, device, initialDay, quote, sourceVisit }: AppointmentEditorProps,
  planner: Actor,
  rights: EditorRights,
  now: Date,
): AppointmentForm {
  const tomorrow = addDays(now, 1);
  if (appointment) {
    const { tur, zaman, sure, cihazId, oncelik, kontrolListesi, malzemeListesi, aciklama } = appointment;
    const { hour, minute } = clockOf(zaman);
    return {
      tur,
      day: startOfDay(zaman),
      time: { hour, minute },
      timeIsChosen: false,
      sure,
      cihazId,
      deviceWasCleared: false,
      assignee: assigneeOf(appointment),
      salespersonUid: tur === 'gorusme' ? appointment.atananUid : customer.satisciUid,
      oncelik,
      promisedHours: null,
      checklist: kontrolListesi,
      materials: malzemeListesi,
      aciklama,
    };
  }
  return {
    tur: rights.givesWork ? 'is' : 'gorusme',
    day: initialDay && initialDay >= addDays(now, 2) ? startOfDay(initialDay) : tomorrow,
    time: { hour: 10, minute: 0 },
    timeIsChosen: false,
    sure: 60,
    cihazId: device?.id ?? quote?.cihazId ?? sourceVisit?.cihazId ?? null,
    deviceWasCleared: false,
    assignee: firstAssignee(sourceVisit, planner, rights),
    salespersonUid: customer.satisciUid,
    oncelik: 'normal',
    promisedHours: null,
    checklist: null,
    materials: quote ? quote.malzemeler.map(newMaterialLine) : [],
    aciklama: firstDescription({ quote, sourceVisit, device }),
  };
}

const assigneeOf = ({ atananUid, atananAd }: AppointmentRecord): Assignee => ({
  uid: atananUid,
  name: atananAd,
});

function firstAssignee(
  sourceVisit: AppointmentRecord | undefined,
  { person, business }: Actor,
  { isTeam, hasStaff }: EditorRights,
): Assignee {
  if (sourceVisit?.atananUid && canTakeWork(business, sourceVisit.atananUid)) return assigneeOf(sourceVisit);
  if (isTeam || !(hasStaff || isEmployeeUser(person))) return nobody;
  return { uid: person.id, name: currentActorName(person, business) };
}

function firstDescription({
  quote,
  sourceVisit,
  device,
}: Pick<AppointmentEditorProps, 'quote' | 'sourceVisit' | 'device'>): string {
  if (quote) return quote.aciklama || quoteTitle(quote);
  if (sourceVisit) {
    return splitCommaList(sourceVisit.aciklama)
      .filter((part) => toLowerCaseTr(part) !== 'keşif')
      .join(', ');
  }
  if (!device) return '';
  const kind = device.tur || device.meslekAdi;
  return kind ? `${kind} bakımı` : 'Bakım';
}
const quoteTitle = (quote: QuoteRecord) => `Teklif ${quoteNumberLabel(quote)}`;

export const chosenAppointmentTime = ({ day, time }: Pick<AppointmentForm, 'day' | 'time'>) =>
  atTime(day, time.hour, time.minute);

/** An hour is chosen for its day: half of the one and half of the other is a time that nobody chose. */
export const whenItIs = ['day', 'time', 'timeIsChosen'];

/** A colleague moved the visit while the page was open: it shows that, but for what was chosen here. */
export function followedForm(form: AppointmentForm, opened: AppointmentForm, latest: AppointmentForm) {
  const isUntouched = (key: string) =>
    JSON.stringify(form[key as keyof AppointmentForm]) ===
    JSON.stringify(opened[key as keyof AppointmentForm]);
  const followed = Object.entries(latest).filter(([key]) =>
    (whenItIs.includes(key) ? whenItIs : [key]).every(isUntouched),
  );
  const materials = mergedGoods(form.materials, opened.materials, latest.materials);
  return { ...form, materials, ...Object.fromEntries(followed) };
}

/** An hour that was only proposed is no change. */
export function isSameForm(a: AppointmentForm, b: AppointmentForm): boolean {
  const said = ({ timeIsChosen, deviceWasCleared, checklist, assignee, ...rest }: AppointmentForm) =>
    JSON.stringify([rest, checklist?.id, assignee.uid]);
  return a === b || (isSameDay(a.day, b.day) && said(a) === said(b));
}
