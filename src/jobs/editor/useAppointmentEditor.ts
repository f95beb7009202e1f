import { useState } from 'react';
import { EMPTY } from 'rxjs';
import { useAppState, useBusiness, useCurrentUser } from '#/account/appState';
import { useDevicesOfCustomer } from '#/account/useDevicesOfCustomer';
import { useKeptForm } from '#/account/useKeptForm';
import { useTrades } from '#/account/useTrades';
import { watchAppointment } from '#/data/appointmentQueries';
import { watchCustomerLink } from '#/data/quoteQueries';
import { useLive } from '#/data/useLive';
import { hasAnswered } from '#/data/useOnceRead';
import { useWatch } from '#/data/useWatch';
import {
  type AppointmentForm,
  chosenAppointmentTime,
  followedForm,
  isSameForm,
  openingForm,
  whenItIs,
  withOnlyDevice,
  withWhoIsOffered,
} from '#/jobs/editor/appointmentForm';
import { findClashingAppointment, proposedHour } from '#/jobs/editor/appointmentTimes';
import {
  appointmentMessageText,
  type EditedMessage,
  isMessageOutOfDate,
} from '#/jobs/editor/customerMessage';
import { isMaterialListEditable, unsentMaterialText } from '#/jobs/editor/depotList';
import { editorRights, meetingSalespersonUid } from '#/jobs/editor/editorRights';
import { useDepotRequest } from '#/jobs/editor/useDepotRequest';
import { mergedGoods } from '#/jobs/mergedGoods';
import type { AppointmentEditorProps } from '#/jobs/pages';
import { visitsOfDay } from '#/jobs/workOfDay';
import { clockOf, startOfDay } from '#/kit/text/calendar';
import { formatDate } from '#/kit/text/dates';
import { normalizePhoneForWhatsApp } from '#/kit/text/phones';
import { useNow } from '#/kit/useNow';
import { isAppointmentOpen } from '#/model/appointmentState';
import { findCustomerById } from '#/model/customer';
import { wordsWithApproval } from '#/model/customerLink';
import type { MaterialLine } from '#/model/materialLine';
import { canSeeAppointment, teamTechnicians } from '#/model/rights';
import { maintenanceWorkKindsFor, workKindsForDevice } from '#/model/serviceCategories/lookups';

/** The appointment as it is being given, with all that its sections show and its save rests on. */
export function useAppointmentEditor(props: AppointmentEditorProps) {
  const [opened, setOpened] = useState(props);
  const { appointment, quote } = opened;
  const session = useAppState();
  // His number or address may be corrected while the page is open.
  const customer = findCustomerById(useLive(session.customers) ?? [], opened.customer.id) ?? opened.customer;
  const person = useCurrentUser();
  const business = useBusiness();
  const { devices, devicesAreKnown } = useDevicesOfCustomer(customer.id);
  const trades = useTrades();
  const now = useNow();
  const isNew = !appointment;
  const rights = editorRights({ person, business }, { quote, appointment });

  const visible = useLive(session.openAppointments);
  const everybodys = useLive(session.planningAppointments);
  const planned = rights.isOwnSale ? everybodys : visible;
  const appointmentsOfChosenDay = (day: Date) =>
    visitsOfDay(planned ?? [], day, teamTechnicians(business), now).filter(
      (one) => rights.isOwnSale || canSeeAppointment(person, business, one),
    );
  const openAppointmentsOfChosenDay = (day: Date) =>
    appointmentsOfChosenDay(day).filter((one) => one.id !== appointment?.id && isAppointmentOpen(one));

  const assigneeOf = (form: AppointmentForm) =>
    form.tur === 'gorusme' ? meetingSalespersonUid(rights, person, form.salespersonUid) : form.assignee.uid;

  /** Only a team's free hours are known; an hour that was chosen stays. */
  function suggestFreeAppointmentHour(form: AppointmentForm): AppointmentForm {
    if (!isNew || !rights.isTeam || form.timeIsChosen) return form;
    const question = { day: form.day, minutes: form.sure, assigneeUid: assigneeOf(form), now: new Date() };
    const hour = proposedHour(openAppointmentsOfChosenDay(form.day), question, form.oncelik);
    return hour === undefined ? form : { ...form, time: { hour, minute: 0 } };
  }

  const [first, setFirst] = useState(() =>
    suggestFreeAppointmentHour(openingForm(opened, { person, business }, rights, new Date())),
  );
  const [chosen, setForm] = useState(() => {
    const { initialDay } = props;
    if (!appointment || !initialDay) return first;
    const { hour, minute } = clockOf(initialDay);
    return { ...first, day: startOfDay(initialDay), time: { hour, minute }, timeIsChosen: true };
  });
  const entered = withWhoIsOffered(chosen, business);
  const form = isNew ? withOnlyDevice(entered, devices, trades) : entered;
  const [message, setMessage] = useState<EditedMessage | null>(null);
  // The plan may arrive after the page; until something is chosen, its first free hour still counts.
  const [planIsKnown, setPlanIsKnown] = useState(planned !== undefined);
  if (planned && !planIsKnown) {
    setPlanIsKnown(true);
    setFirst(suggestFreeAppointmentHour(first));
    setForm(suggestFreeAppointmentHour(entered));
  }
  const latest = appointment && planned?.find((one) => one.id === appointment.id);
  if (latest && latest !== appointment) {
    const nowOpened = { ...opened, appointment: latest };
    const nowFirst = openingForm(nowOpened, { person, business }, rights, new Date());
    setOpened(nowOpened);
    setFirst(nowFirst);
    setForm(followedForm(entered, first, nowFirst));
  }

  /** Day, duration, kind, person or priority: another hour may be the one to propose. */
  const changePlan = (changes: Partial<AppointmentForm>) =>
    setForm((before) => suggestFreeAppointmentHour({ ...before, ...changes }));
  const isDirty = () => !isSameForm(entered, first);
  const subject = (quote ?? props.sourceVisit ?? props.device)?.id;
  // Whoever has chosen another day in the calendar means that one.
  const askedDay = props.initialDay && formatDate(props.initialDay, 'yyyyMMdd');
  useKeptForm(isNew ? `randevu.${[customer.id, subject, askedDay].join('.')}` : undefined, {
    first,
    // An hour that was only proposed is proposed anew.
    form: entered.timeIsChosen ? entered : { ...entered, time: first.time },
    isDirty,
    change: changePlan,
    together: whenItIs,
    over: first.materials,
  });

  const start = chosenAppointmentTime(form);
  const device = devices.find((one) => one.id === form.cihazId);
  const workKinds = rights.isRepresentative ? [] : workKindsForDevice(trades, device);
  const composedMessage = appointmentMessageText({
    tur: form.tur,
    aciklama: form.aciklama,
    start,
    isNew,
    customer,
    business,
    vocabulary: {
      workKinds,
      maintenanceWorkKinds: maintenanceWorkKindsFor(trades, device),
      isFromQuote: Boolean(quote ?? appointment?.teklifId),
    },
  });

  const depotRequest = useDepotRequest(rights.sendsToDepot ? (appointment?.malzemeTalepId ?? null) : null);
  const sentMaterials = isMaterialListEditable(depotRequest) ? null : (appointment?.malzemeListesi ?? []);

  const surveyNote = useSurveyNote(rights.isTeam && isNew ? quote?.gorusmeId : null);
  const customersWords = useCustomersWords(quote?.id ?? appointment?.teklifId);
  const notesAreKnown = surveyNote !== undefined && customersWords !== undefined;

  const openVisits = openAppointmentsOfChosenDay(form.day);
  const slot = {
    start,
    minutes: form.sure,
    assigneeUid: assigneeOf(form),
    onlyOwnWork: rights.isTeam,
  };

  return {
    opened: { ...opened, customer },
    isNew,
    person,
    business,
    rights,
    trades,
    devices,
    device,
    workKinds,
    now,
    form,
    start,
    slot,
    /** All that isn't cancelled, also what is done. */
    visitsOfDay: appointmentsOfChosenDay(form.day),
    openVisits,
    clash: findClashingAppointment(openVisits, slot),
    /** Choices that leave the hour as it is. */
    change: (changes: Partial<AppointmentForm>) => setForm((before) => ({ ...before, ...changes })),
    /** Of the list as it was when somebody began with it: a sheet may have stood open since. */
    changeMaterials: (materials: MaterialLine[], before: readonly MaterialLine[]) =>
      setForm((form) => ({ ...form, materials: mergedGoods(materials, before, form.materials) })),
    changePlan,
    isDirty,
    isChosenTimePast: isNew && start < now,
    message: message?.text ?? composedMessage,
    messageIsOutOfDate: message !== null && isMessageOutOfDate(message, start),
    editMessage: (text: string) =>
      setMessage((before) => ({ text, writtenFor: before?.writtenFor ?? start })),
    renewMessage: () => setMessage(null),
    canSendMessage: normalizePhoneForWhatsApp(customer.tel) !== null,
    depotRequest,
    /** Once the depot has laid its list out, that list stands. */
    sentMaterials,
    unsentMaterial: sentMaterials ? unsentMaterialText(form.materials, sentMaterials) : '',
    surveyNote: surveyNote ?? '',
    customersWords: customersWords ?? '',
    /** His only device is filled in by itself, and what was written before a sale goes along with its first visit. */
    isReadyToSave: devicesAreKnown && (!isNew || notesAreKnown),
  };
}
export type AppointmentEditor = ReturnType<typeof useAppointmentEditor>;

/** What the salesperson wrote down at the meeting that the sale came from. Undefined until it is read. */
function useSurveyNote(meetingId: string | null | undefined): string | undefined {
  const { repository } = useAppState();
  const meeting = useWatch(
    () => (meetingId ? watchAppointment(repository, meetingId) : EMPTY),
    [repository, meetingId],
  );
  return !meetingId || hasAnswered(meeting) ? (meeting.value?.kesifNotu ?? '') : undefined;
}

/** What the customer wrote when he accepted the offer, mostly when he is at home. Undefined until it is read. */
function useCustomersWords(quoteId: string | null | undefined): string | undefined {
  const { repository } = useAppState();
  const link = useWatch(
    () => (quoteId ? watchCustomerLink(repository, quoteId) : EMPTY),
    [repository, quoteId],
  );
  return !quoteId || hasAnswered(link) ? wordsWithApproval(link.value) : undefined;
}
