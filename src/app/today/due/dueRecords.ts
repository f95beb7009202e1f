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

/** Whom to call today: nobody can be reminded whose card isn't here. */
export function dueRecords(records: Records, now: Date): DueRecords {
  const { customers, devices, receivableJobs, warrantyEndingJobs } = records;
  if (!customers) return {};
  const withCustomer = (job: JobRecord): DueJob[] => {
    const customer = findCustomerById(customers, job.musteriId);
    return customer ? [{ id: job.id, job, customer }] : [];
  };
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
