import type { CustomerSignatureResult } from '#/contracts/signature/CustomerSignature';
import type { JobSignatureProps } from '#/contracts/signature/JobSignaturePage';
import type { MySignatureProps } from '#/contracts/signature/MySignaturePage';
import type { ServiceFormSignatureProps } from '#/contracts/signature/ServiceFormSignaturePage';
import { page } from '#/kit/pages/page';
import type { JobRecord } from '#/model/job';

/** "İmzam": a member draws the signature that is printed on his documents. */
export const mySignaturePage = page<MySignatureProps, string>(() =>
  import('#/contracts/signature/MySignaturePage').then((module) => module.MySignaturePage),
);

/** The customer signs a job and its amount; closes with the signed job, which is stored already. */
export const jobSignaturePage = page<JobSignatureProps, JobRecord>(() =>
  import('#/contracts/signature/JobSignaturePage').then((module) => module.JobSignaturePage),
);

/** The customer signs that the work was done; closes with his signature, which the opener stores. */
export const serviceFormSignaturePage = page<ServiceFormSignatureProps, CustomerSignatureResult>(() =>
  import('#/contracts/signature/ServiceFormSignaturePage').then((module) => module.ServiceFormSignaturePage),
);
