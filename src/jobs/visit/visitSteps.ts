import { controlState } from '#/field/review/controlState';
import { formatDayMonthTime, formatDayMonthWeekday, formatTimeHm, formatTimeOfDay } from '#/kit/text/dates';
import { formatLira } from '#/kit/text/money';
import type { StepState } from '#/kit/views/ProgressStep';
import type { AppointmentRecord } from '#/model/appointment';
import { isSurveyAppointment, stillMissing } from '#/model/appointmentState';
import { type ContractRecord, hasPeriodFee } from '#/model/contract';
import { isJobFullyPaid, type JobRecord, jobBalanceDue, jobTotal, jobWorkSummary } from '#/model/job';
import type { QuoteRecord } from '#/model/quote';
import { quoteOpenBalance, quoteOwed, quoteRestText } from '#/model/quoteBalance';
import { computeUserRights } from '#/model/rights';
import { technicianWhoLeft } from '#/model/technicianWhoLeft';
import type { Actor } from '#/model/user';

/** What a button of a step does. */
export type VisitAction =
  | 'setOut'
  | 'startAtOnce'
  | 'start'
  | 'finish'
  | 'finishAtOnce'
  | 'finishSoldWork'
  | 'writeAmount'
  | 'check'
  | 'lookAtMissing'
  | 'lookAtWork'
  | 'takeSalePayment'
  | 'openSale'
  | 'takePayment'
  | 'takeRest'
  | 'writeMissingAmount'
  | 'makeForm'
  | 'openForm'
  | 'close'
  | 'reopen';

interface VisitStep {
  title: string;
  state: StepState;
  /** A line, or several. */
  detail: string;
  actions?: VisitAction[];
  /** A cancelled job whose money goes back to the customer. */
  refundsOf?: JobRecord;
}

export interface Visit extends Actor {
  appointment: AppointmentRecord;
  /** What was done and what it costs, once the office has written it. */
  job?: JobRecord | undefined;
  /** The sale that the work comes from. */
  quote?: QuoteRecord | undefined;
  /** The maintenance contract that brought it. */
  contract?: ContractRecord | undefined;
}

export const showsTechnician = ({ appointment, business }: Pick<Visit, 'appointment' | 'business'>) =>
  business.isletme && appointment.tur !== 'gorusme' && appointment.durum !== 'iptal';

/** In a team, work that no technician was given is ended by who did it himself: whoever checks that of others. */
export const endsItHimself = ({ appointment, person, business }: Visit) =>
  showsTechnician({ appointment, business }) &&
  appointment.durum === 'bekliyor' &&
  !appointment.atananUid &&
  computeUserRights(person, business).approvesJobs;

/** The way of a visit from its appointment to the closed job. */
export function visitSteps(visit: Visit): VisitStep[] {
  const { appointment, job, business } = visit;
  const isSale = business.isletme && appointment.teklifId !== null;
  const steps: VisitStep[] = [
    {
      title: 'Randevu',
      state: 'tamam',
      detail: `${formatDayMonthWeekday(appointment.zaman)} · ${formatTimeHm(appointment.zaman)}`,
    },
  ];
  if (showsTechnician(visit)) steps.push(technicianStep(visit));
  steps.push(onTheWayStep(visit), startStep(visit), finishStep(visit, isSale));
  if (business.isletme && !endsUnchecked(appointment)) steps.push(checkStep(visit));
  steps.push(isSale ? salePaymentStep(visit) : paymentStep(visit));
  // What was sold is paid on the sale; form and closing come with the written job.
  if (!isSale || job) steps.push(formStep(visit), closingStep(visit));
  return steps;
}

/** A survey leaves nothing to check, unless something is charged for it or it was sent back. */
const endsUnchecked = (one: AppointmentRecord) => isSurveyAppointment(one) && !one.isId && !one.kontrol;

function awaitsTechnician(visit: Visit): boolean {
  const { durum, atananUid } = visit.appointment;
  const isNobodys = atananUid === null || technicianWhoLeft(visit.appointment, visit) !== null;
  return showsTechnician(visit) && durum === 'bekliyor' && isNobodys;
}

function technicianStep(visit: Visit): VisitStep {
  const name = visit.appointment.atananAd.trim();
  return awaitsTechnician(visit)
    ? { title: 'Ustaya ver', state: 'simdi', detail: 'Usta seçilince iş onun saha ekranına düşer' }
    : { title: 'Ustaya ver', state: 'tamam', detail: name && `Usta: ${name}` };
}

function onTheWayStep(visit: Visit): VisitStep {
  const { durum, yolaCikis, zaman } = visit.appointment;
  const isBehind = yolaCikis !== null || durum === 'basladi' || durum === 'tamam';
  return {
    title: 'Yola çık',
    state: isBehind ? 'tamam' : awaitsTechnician(visit) ? 'sirada' : 'simdi',
    detail: yolaCikis ? `Çıkış ${formatTimeOfDay(yolaCikis, zaman)}` : '',
    actions: !visit.business.isletme && durum === 'bekliyor' ? ['setOut', 'startAtOnce'] : [],
  };
}

function startStep({ appointment: { durum, baslama, zaman, yapan }, business }: Visit): VisitStep {
  const isOnTheWay = durum === 'yolda';
  return {
    title: 'İşe başla',
    state: baslama || durum === 'tamam' ? 'tamam' : isOnTheWay ? 'simdi' : 'sirada',
    // Written down afterwards it is a day without an hour.
    detail: baslama && !yapan ? `Başlangıç ${formatTimeOfDay(baslama, zaman)}` : '',
    actions: !business.isletme && isOnTheWay ? ['start'] : [],
  };
}

function finishStep(visit: Visit, isSale: boolean): VisitStep {
  const { appointment, job, business } = visit;
  const { durum } = appointment;
  const isDone = durum === 'tamam';
  const detail = () => {
    if (job) return jobWorkSummary(job);
    if (!business.isletme) return 'Yapılan işi, malzemeyi ve müşteriden alınacak tutarı yaz';
    if (endsItHimself(visit)) return 'Usta saha ekranından bitirir; kendin yaptıysan buradan bitir';
    if (!isDone) return 'Usta işi saha ekranından bitirir';
    const ended = appointment.atananUid ? 'Usta bitirdi' : 'Bitti';
    return isSale ? ended : `${ended} · ${whatToCharge(visit)}`;
  };
  return {
    title: 'İşi bitir',
    state: isDone ? 'tamam' : durum === 'basladi' ? 'simdi' : 'sirada',
    detail: detail(),
    actions: finishActions(visit, isSale),
  };
}

function whatToCharge({ appointment, contract }: Visit): string {
  if (appointment.tutar === 'yok') return 'müşteriden tutar alınmıyor';
  return contract && hasPeriodFee(contract)
    ? 'dönem ücretine dahil, ek iş varsa tutarını yaz'
    : 'müşteriden alınacak tutarı yaz';
}

/** Who works alone writes the work and its price at once; in a team the office adds the price. */
function finishActions(visit: Visit, isSale: boolean): VisitAction[] {
  const { appointment, person, business } = visit;
  const { durum, isId } = appointment;
  if (!business.isletme) {
    if (durum === 'tamam') return [];
    return [durum === 'basladi' ? 'finish' : 'finishAtOnce'];
  }
  if (endsItHimself(visit)) return [isSale ? 'finishSoldWork' : 'finishAtOnce'];
  const isUnwritten = durum === 'tamam' && !isId && !isSale;
  return isUnwritten && computeUserRights(person, business).seesJobs ? ['writeAmount'] : [];
}

function checkStep(visit: Visit): VisitStep {
  const { appointment, business } = visit;
  const { durum, kontrol } = appointment;
  const awaitsCheck = durum === 'tamam' && kontrol !== 'tamam';
  return {
    title: 'Son kontrol',
    state: kontrol === 'tamam' ? 'tamam' : awaitsCheck ? 'simdi' : 'sirada',
    detail: kontrol && [controlState(appointment, business).text, ...stillMissing(appointment)].join('\n'),
    actions: checkActions(visit, awaitsCheck),
  };
}

/** A written job has its form below; without one, what the customer signed and what was photographed is found here. */
function checkActions({ appointment, person, business }: Visit, awaitsCheck: boolean): VisitAction[] {
  const { approvesJobs, seesJobs } = computeUserRights(person, business);
  const { kontrol, isId } = appointment;
  if (awaitsCheck) return approvesJobs ? [kontrol === 'eksik' ? 'lookAtMissing' : 'check'] : [];
  return kontrol === 'tamam' && !isId && seesJobs ? ['lookAtWork'] : [];
}

/** Of what begins when the work is done, and needs the record it is about. */
const stateAfterWork = ({ appointment }: Visit, isBehind: boolean, record: unknown): StepState => {
  if (isBehind) return 'tamam';
  return appointment.durum === 'tamam' && record ? 'simdi' : 'sirada';
};

function salePaymentStep(visit: Visit): VisitStep {
  const { quote, person, business } = visit;
  const open = quote ? quoteOpenBalance(quote) : 0;
  const isPaid = quote?.durum === 'kabul' && open === 0;
  const step = { title: 'Ödeme al', state: stateAfterWork(visit, isPaid, quote) };
  if (!quote) return { ...step, detail: '' };
  const takesPayment = open > 0 && computeUserRights(person, business).takesPayments;
  return {
    ...step,
    detail: isPaid
      ? `Satışın tamamı alındı · ${formatLira(quoteOwed(quote))}`
      : `Satışta alınan ${formatLira(quote.odenen)} · ${quoteRestText(quote)}`,
    actions: takesPayment ? ['takeSalePayment', 'openSale'] : ['openSale'],
  };
}

function paymentStep(visit: Visit): VisitStep {
  const { job, appointment } = visit;
  const isClosed = appointment.kapanis !== null;
  const isBehind = job !== undefined && (isJobFullyPaid(job) || job.iptal !== null || isClosed);
  return {
    title: 'Ödeme al',
    state: stateAfterWork(visit, isBehind, job),
    detail: job ? paymentDetail(job, isClosed) : '',
    actions: paymentActions(visit, isClosed),
    ...(job?.iptal && { refundsOf: job }),
  };
}

function paymentActions({ appointment, job, person, business }: Visit, isClosed: boolean): VisitAction[] {
  if (appointment.durum !== 'tamam' || !job || job.iptal || isJobFullyPaid(job)) return [];
  if (jobTotal(job) !== 0) return [isClosed ? 'takeRest' : 'takePayment'];
  const { seesJobs, canSell } = computeUserRights(person, business);
  return !isClosed && !job.imza && seesJobs && canSell ? ['writeMissingAmount'] : [];
}

function paymentDetail(job: JobRecord, isClosed: boolean): string {
  const [paid, open] = [formatLira(job.odenen), formatLira(jobBalanceDue(job))];
  if (job.iptal) {
    return job.odenen < 1
      ? 'İş kaydı iptal edildi; ödeme alınmaz.'
      : `İş kaydı iptal edildi · alınan ${paid}`;
  }
  if (jobTotal(job) === 0) return isClosed ? 'Ücret yazılmadan kapatıldı' : 'Müşteri tutarı yazılmadı';
  if (isJobFullyPaid(job)) return `Tamamı alındı · ${formatLira(jobTotal(job))}`;
  return isClosed ? `Alınan ${paid} · ${open} borç olarak kaldı` : `Alınan ${paid} · kalan ${open}`;
}

function formStep(visit: Visit): VisitStep {
  const { job, appointment, business } = visit;
  const isBehind = job !== undefined && (job.formNo !== null || job.iptal !== null);
  const detail = () => {
    const form = job?.formNo ? `Form no ${job.formNo}` : '';
    if (job?.iptal) {
      return form
        ? `${form} · iş iptal edildi; müşteriye gönderilmez. Kaydı müşteri kartında.`
        : 'İş iptal edildi; form oluşturulmaz.';
    }
    if (!form) return 'İş kaydedilince form otomatik oluşur; göndermek isteğe bağlı';
    if (business.isletme && appointment.kontrol !== 'tamam') {
      return `${form} · kayıtta. Kontrol onayından (yetkili imzası) sonra gönderilir.`;
    }
    return job?.imza
      ? `${form} · müşteri imzaladı.`
      : `${form} · kayıtta. İmzalatmak ve göndermek isteğe bağlı.`;
  };
  return {
    title: 'Servis formu',
    state: stateAfterWork(visit, isBehind, job),
    detail: detail(),
    actions: isWritten(visit) && !job?.iptal ? [job?.formNo ? 'openForm' : 'makeForm'] : [],
  };
}

const isWritten = ({ appointment, job }: Visit) => appointment.durum === 'tamam' && job !== undefined;

function closingStep(visit: Visit): VisitStep {
  const { kapanis } = visit.appointment;
  return {
    title: 'İşi kapat',
    state: stateAfterWork(visit, kapanis !== null, visit.job),
    detail: kapanis ? `Kapandı · ${formatDayMonthTime(kapanis)}` : 'Her şey tamamsa işi kapat.',
    actions: isWritten(visit) ? [kapanis ? 'reopen' : 'close'] : [],
  };
}
