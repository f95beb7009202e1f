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

interface Records {
  customers: readonly CustomerRecord[] | undefined;
  devices: readonly CustomerDeviceRecord[] | undefined;
  receivableJobs: readonly JobRecord[] | undefined;
  warrantyEndingJobs: readonly JobRecord[] | undefined;
}

/** Whom to call today: nobody can be reminded whose card isn't here. */
export function dueRecords({ customers = [], devices = [], ...jobs }: Records, now: Date) {
  const withCustomer = (job: JobRecord) => {
    const customer = findCustomerById(customers, job.musteriId);
    return customer ? [{ id: job.id, job, customer }] : [];
  };
  const payments = jobsWithPaymentDue(jobs.receivableJobs ?? [], now).flatMap(withCustomer);
  return {
    maintenance: devicesWithMaintenanceDue(devices, customers, now).map((device) => ({
      id: device.id,
      device,
      customer: findCustomerById(customers, device.musteriId)!,
    })),
    warranties: jobsWithWarrantyEnding(jobs.warrantyEndingJobs ?? [], customers, now).flatMap(withCustomer),
    payments,
    moneyDue: payments.reduce((total, { job }) => total + jobBalanceDue(job), 0),
  };
}
export type DueRecords = ReturnType<typeof dueRecords>;
