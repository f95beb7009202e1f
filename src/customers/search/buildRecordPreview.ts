/*
 * Turns a search result into the plain texts of its preview card: title, subtitle, perhaps a
 * status, facts for the tiles and sections of rows. buildRecordPreview picks the builder for the
 * kind of record and afterwards drops sections without rows, so the builders can list their
 * sections without checking. They look up neighbouring records, such as a device's owner or a
 * customer's open visits, in the sources passed in. Nothing is loaded or changed here, and the
 * time comes in as now.
 */
import { knowsAllDebts } from '#/account/SharedLists';
import { openVisitsOf } from '#/customers/card/customerVisits';
import { deviceMaintenanceStatus } from '#/customers/device/deviceTexts';
import {
  appointmentTitle,
  quoteTitle,
  type Searched,
  type SearchResult,
} from '#/customers/search/globalSearchResults';
import type { StatusTone } from '#/kit/statusTone';
import { formatDateLong, formatDayMonthTime, formatDayMonthWeekday, formatTimeHm } from '#/kit/text/dates';
import { formatMinutesShort, formatMonthsPeriod } from '#/kit/text/durations';
import { formatLira } from '#/kit/text/money';
import { formatPhoneTr } from '#/kit/text/phones';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import type { AppointmentRecord } from '#/model/appointment';
import { appointmentMark } from '#/model/appointmentMarks';
import { compareAppointmentsByTime } from '#/model/appointmentState';
import { type CustomerRecord, customerDisplayName, findCustomerById } from '#/model/customer';
import { customerAccountTotals } from '#/model/customerAccountTotals';
import {
  type CustomerDeviceRecord,
  customerDevices,
  deviceTitle,
  isMaintenanceDueSoon,
  nextMaintenanceDate,
} from '#/model/device';
import type { JobRecord } from '#/model/job';
import { lineAmount } from '#/model/lineItem';
import { type QuoteRecord, quoteNetTotal } from '#/model/quote';
import { quoteOpenBalance, quoteRestLabel } from '#/model/quoteBalance';
import type { UserRights } from '#/model/rights';
import { whoGoes } from '#/model/technicianWhoLeft';
import { isSalesRepresentative, unlessOwnName } from '#/model/user';
import { showsRemainingBalance } from '#/quotes/page/quotePageTexts';
import { approvalLabels, quoteStatusBadge } from '#/quotes/quoteStatus';

/** The essentials of a record, beside the list in which it was found. */
interface RecordPreview {
  title: string;
  subtitle: string;
  /**
   * Left out for customers, and for devices whose maintenance isn't due soon.
   */
  status?: { text: string; tone: StatusTone };
  facts: { value: string; label: string }[];
  sections: { heading: string; rows: { text: string; detail?: string }[] }[];
}

/** What else is known about the records' neighbours. */
interface PreviewSources extends Omit<Searched, 'listed'> {
  receivableJobs: readonly JobRecord[];
  rights: UserRights;
}

/**
 * Filters last, so that no heading stands over nothing, whichever builder left its rows empty.
 */
export function buildRecordPreview(result: SearchResult, sources: PreviewSources, now: Date): RecordPreview {
  const preview = previewOf(result, sources, now);
  return { ...preview, sections: preview.sections.filter(({ rows }) => rows.length > 0) };
}

/**
 * Covers each kind without a default, so that under strict checks a new kind fails to compile
 * until it has its own preview.
 */
function previewOf(result: SearchResult, sources: PreviewSources, now: Date): RecordPreview {
  switch (result.kind) {
    case 'musteri':
      return customerPreview(result.record, sources, now);
    case 'cihaz':
      return devicePreview(result.record, sources, now);
    case 'is':
      return jobPreview(result.record, sources, now);
    case 'teklif':
      return quotePreview(result.record, sources, now);
  }
}

/**
 * Blank text gives no row, and so no section in the end; "  Zil bozuk " gives one row, "Zil
 * bozuk".
 */
const oneRow = (text: string) => (text.trim() ? [{ text: text.trim() }] : []);

/** Callers ask who comes, and whether he has left. */
const nextJobs = (jobs: readonly AppointmentRecord[], { business }: PreviewSources, now: Date) =>
  jobs.slice(0, 3).map((one) => ({
    text: formatDayMonthTime(one.zaman),
    detail: joinNonBlankWithDot([
      appointmentTitle(one),
      unlessOwnName(whoGoes(one, business), business),
      appointmentMark(one, { today: now, business }).text,
    ]),
  }));

/**
 * Sorted here because nextJobs simply takes the first three.
 */
const openJobs = ({ appointments, business }: PreviewSources, customerId: string, now: Date) =>
  openVisitsOf(appointments, { customerId, business, now }).sort(compareAppointmentsByTime);

/**
 * The tiles count everything while the sections are cut short: with six devices the tile says 6
 * and four are listed; of five open jobs three are listed.
 */
function customerPreview(one: CustomerRecord, sources: PreviewSources, now: Date): RecordPreview {
  const { business, rights } = sources;
  // Fits jobs and quotes alike, as both carry the customer's id.
  const isHis = ({ musteriId }: { musteriId: string }) => musteriId === one.id;
  const devices = customerDevices(sources.devices, one.id);
  const jobs = openJobs(sources, one.id, now);
  const isSalesRep = isSalesRepresentative(business);
  // Worked out for everybody but shown only where knowsAllDebts agrees, since a sum over a partial
  // list would look like the whole debt.
  const { remaining } = customerAccountTotals(
    sources.receivableJobs.filter(isHis),
    sources.quotes.filter(isHis),
    business.isletme || isSalesRep,
  );
  // Each tile depends on its own right, so the row may hold from none to three of them. A rest
  // below 1 shows as a dash: 0.40 gives "—", 250 the amount.
  return {
    title: customerDisplayName(one),
    subtitle: joinNonBlankWithDot([formatPhoneTr(one.tel), one.adres]),
    // Not everybody gets these lists, and none known isn't none.
    facts: [
      ...(rights.seesDevices && !isSalesRep ? [{ value: String(devices.length), label: 'Cihaz' }] : []),
      ...(rights.isOffice ? [{ value: String(jobs.length), label: 'Açık iş' }] : []),
      ...(knowsAllDebts(rights, business)
        ? [{ value: remaining < 1 ? '—' : formatLira(remaining), label: 'Alacak' }]
        : []),
    ],
    sections: [
      { heading: 'SIRADAKİ İŞLER', rows: nextJobs(jobs, sources, now) },
      {
        heading: 'CİHAZLAR',
        rows: devices.slice(0, 4).map((device) => ({
          text: deviceTitle(device),
          detail: nextMaintenanceDate(device) ? deviceMaintenanceStatus(device, now).text : '',
        })),
      },
      { heading: 'NOT', rows: oneRow(one.not) },
    ],
  };
}

/**
 * Missing dates show as a dash, so the three tiles keep their places even for a device that was
 * never serviced.
 */
function devicePreview(one: CustomerDeviceRecord, sources: PreviewSources, now: Date): RecordPreview {
  // May be missing from the loaded customers; the subtitle then starts with the place of the
  // device.
  const owner = findCustomerById(sources.customers, one.musteriId);
  const next = nextMaintenanceDate(one);
  // Visits are found by customer, so those for his other devices, or for none, have to be taken
  // out before the first three are picked.
  const jobs = openJobs(sources, one.musteriId, now).filter(({ cihazId }) => cihazId === one.id);
  // Spreading false adds no property, so status is absent rather than empty when nothing is due
  // soon.
  return {
    title: deviceTitle(one),
    subtitle: joinNonBlankWithDot([owner ? customerDisplayName(owner) : '', one.konum, one.meslekAdi]),
    ...(isMaintenanceDueSoon(one, now) && { status: { text: 'Bakımı geldi', tone: 'uyari' as const } }),
    facts: [
      { value: one.sonBakim ? formatDateLong(one.sonBakim) : '—', label: 'Son bakım' },
      { value: next ? formatDateLong(next) : '—', label: 'Sonraki bakım' },
      { value: formatMonthsPeriod(one.bakimAy), label: 'Bakım aralığı' },
    ],
    sections: [{ heading: 'SIRADAKİ İŞLER', rows: nextJobs(jobs, sources, now) }],
  };
}

/**
 * Reads address and note from the job first, and leaves their sections out when they are blank.
 */
function jobPreview(one: AppointmentRecord, sources: PreviewSources, now: Date): RecordPreview {
  const { business } = sources;
  // An empty name becomes "Atanmadı" where business.isletme holds; otherwise it stays empty and
  // the tile is dropped below.
  const assignee = unlessOwnName(whoGoes(one, business), business) || (business.isletme ? 'Atanmadı' : '');
  // The address written on the job wins over the customer's; if neither exists, the empty string
  // makes the section disappear.
  const address = one.musteriAdres.trim() || findCustomerById(sources.customers, one.musteriId)?.adres || '';
  // A planned length below 1 minute counts as not planned and shows a dash.
  return {
    title: appointmentTitle(one),
    subtitle: joinNonBlankWithDot([one.musteriAd, formatDayMonthWeekday(one.zaman)]),
    status: appointmentMark(one, { today: now, business }),
    facts: [
      { value: formatTimeHm(one.zaman), label: 'Saat' },
      ...(assignee ? [{ value: assignee, label: 'Usta' }] : []),
      { value: one.sure < 1 ? '—' : formatMinutesShort(one.sure), label: 'Planlı süre' },
    ],
    sections: [
      { heading: 'ADRES', rows: oneRow(address) },
      { heading: 'KEŞİF NOTU', rows: oneRow(one.kesifNotu) },
    ],
  };
}

/**
 * The approval and balance tiles depend on the business; the net total is shown to all.
 */
function quotePreview(one: QuoteRecord, { business }: PreviewSources, now: Date): RecordPreview {
  // Below 1 it counts as settled and the tile shows a dash.
  const open = quoteOpenBalance(one);
  const lines = one.malzemeler.map((line) => ({ text: line.ad, detail: formatLira(lineAmount(line)) }));
  // Zero or negative for up to four lines, and then there is no "more" row. Seven lines give four
  // rows and "3 kalem daha".
  const others = lines.length - 4;
  // Labour has its own row after the cut, so it stays visible however many lines there are, and
  // isn't counted among the remaining ones.
  return {
    title: quoteTitle(one),
    subtitle: joinNonBlankWithDot([one.musteriAd, formatDateLong(one.tarih), one.yapan]),
    // What is still owed stands among the facts.
    status: quoteStatusBadge(one, now, false),
    facts: [
      { value: formatLira(quoteNetTotal(one)), label: 'Tutar' },
      ...(business.isletme ? [{ value: one.onay ? approvalLabels[one.onay] : '—', label: 'Onay' }] : []),
      ...(showsRemainingBalance(business)
        ? [{ value: open < 1 ? '—' : formatLira(open), label: quoteRestLabel(one, 'Kalan') }]
        : []),
    ],
    sections: [
      {
        heading: 'KALEMLER',
        rows: [
          ...lines.slice(0, 4),
          ...(others > 0 ? [{ text: `${others} kalem daha` }] : []),
          ...(one.iscilik > 0 ? [{ text: 'İşçilik', detail: formatLira(one.iscilik) }] : []),
        ],
      },
    ],
  };
}
