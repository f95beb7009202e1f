/*
 * Joins devices and jobs whose time has come with the customer they belong to. dueRecords is the
 * way in: it answers from the cache when nothing has changed, and otherwise has findDue work out
 * the three lists and remembers them. The model's own functions decide what is due; here the
 * customer is added and jobs without one are dropped.
 */
import { startOfDay } from '#/kit/text/calendar';
import { sumOf } from '#/kit/text/numbers';
import { type CustomerRecord, findCustomerById } from '#/model/customer';
import { type CustomerDeviceRecord, devicesWithMaintenanceDue } from '#/model/device';
import { type JobRecord, jobBalanceDue, jobsWithPaymentDue, jobsWithWarrantyEnding } from '#/model/job';

export interface DueJob {
  id: string;
  job: JobRecord;
  customer: CustomerRecord;
}
export interface DueDevice {
  id: string;
  device: CustomerDeviceRecord;
  customer: CustomerRecord;
}

/** Each is undefined while its records are on their way. */
export interface DueRecords {
  maintenance?: DueDevice[] | undefined;
  warranties?: DueJob[] | undefined;
  payments?: DueJob[] | undefined;
}

interface Records {
  customers: readonly CustomerRecord[] | undefined;
  devices: readonly CustomerDeviceRecord[] | undefined;
  receivableJobs: readonly JobRecord[] | undefined;
  warrantyEndingJobs: readonly JobRecord[] | undefined;
}

/**
 * Keyed by the customer array itself, so an entry can be collected once that array is no longer in
 * use. Each array holds one result, the latest.
 */
const known = new WeakMap<readonly CustomerRecord[], { records: Records; day: number; due: DueRecords }>();

/**
 * Whom to call today: nobody can be reminded whose card isn't here. Several views ask after each event, and that goes
 * through thousands of records: so it is worked out once for the same lists and the same day.
 */
export function dueRecords(records: Records, now: Date): DueRecords {
  const { customers, devices, receivableJobs, warrantyEndingJobs } = records;
  if (!customers) return {};
  const day = startOfDay(now).getTime();
  const last = known.get(customers);
  // Lists are compared by identity, so a changed list must arrive as a new array; one altered in
  // place would get the old answer.
  const isSame =
    last?.day === day &&
    last.records.devices === devices &&
    last.records.receivableJobs === receivableJobs &&
    last.records.warrantyEndingJobs === warrantyEndingJobs;
  if (isSame) return last.due;
  const due = findDue({ ...records, customers }, now);
  known.set(customers, { records, day, due });
  return due;
}

function findDue(
  {
    customers,
    devices,
    receivableJobs,
    warrantyEndingJobs,
  }: Records & { customers: readonly CustomerRecord[] },
  now: Date,
): DueRecords {
  // Gives a list of one or none, so that flatMap drops a job whose customer isn't found.
  const withCustomer = (job: JobRecord): DueJob[] => {
    const customer = findCustomerById(customers, job.musteriId);
    return customer ? [{ id: job.id, job, customer }] : [];
  };
  // The customer is asserted to exist, so devicesWithMaintenanceDue must return devices whose
  // customer is in this same list.
  const maintenance =
    devices &&
    devicesWithMaintenanceDue(devices, customers, now).map(
      (device): DueDevice => ({
        id: device.id,
        device,
        customer: findCustomerById(customers, device.musteriId)!,
      }),
    );
  return {
    maintenance,
    warranties:
      warrantyEndingJobs && jobsWithWarrantyEnding(warrantyEndingJobs, customers, now).flatMap(withCustomer),
    payments: receivableJobs && jobsWithPaymentDue(receivableJobs, now).flatMap(withCustomer),
  };
}
export const moneyDue = (payments: readonly DueJob[]) => sumOf(payments, ({ job }) => jobBalanceDue(job));
