import { type JobForm, jobFormTotal, type OpenedJobForm } from '#/jobs/jobForm/jobForm';
import { enteredAmount } from '#/kit/text/money';
import { splitCommaList } from '#/kit/text/phrases';
import { type CustomerDeviceRecord, deviceWithPlace } from '#/model/device';
import { type JobRecord, job } from '#/model/job';
import { whoDidVisit } from '#/model/jobOfVisit';

const mostPhotos = 4;

interface WrittenJob {
  id: string;
  form: JobForm;
  opened: OpenedJobForm;
  devices: readonly CustomerDeviceRecord[];
  /** For a job that has none yet. */
  formNo: number | null;
}

/** The job as the page shows it. */
export function jobFromForm({ id, form, opened, devices, formNo }: WrittenJob): JobRecord {
  const { job: before, appointment, customerId } = opened;
  const { kinds, otherWork, iscilik, payment, ...written } = form;
  const isPaid = !before && payment.choice === 'Tamamı alındı' && jobFormTotal(form) > 0;
  return {
    ...(before ?? {
      ...job.read(id, {}, form.tarih),
      musteriId: customerId,
      randevuId: appointment?.id ?? null,
      // Not who writes it: the office adds the price later.
      yapan: appointment ? whoDidVisit(appointment) : '',
      fotolar: appointment?.fotolar.slice(0, mostPhotos) ?? [],
    }),
    ...written,
    cihazBaslik: deviceText(form.cihazId, opened, devices),
    islemler: workOf({ kinds, otherWork }),
    iscilik: enteredAmount(iscilik),
    formNo: before?.formNo || formNo,
    odemeGunu: isPaid ? null : form.odemeGunu,
  };
}

export const workOf = ({ kinds, otherWork }: Pick<JobForm, 'kinds' | 'otherWork'>) => [
  ...new Set([...kinds, ...splitCommaList(otherWork)]),
];

/** Not everybody who writes what is owed sees the devices: the title that the visit has goes on standing. */
function deviceText(
  deviceId: string | null,
  { job: before, appointment }: OpenedJobForm,
  devices: readonly CustomerDeviceRecord[],
): string {
  const device = devices.find((one) => one.id === deviceId);
  if (device) return deviceWithPlace(device);
  const named = [before, appointment].find((one) => one && deviceId && one.cihazId === deviceId);
  return named?.cihazBaslik ?? '';
}
