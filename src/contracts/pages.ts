import type { ContractFirmSigningProps } from '#/contracts/sale/ContractFirmSigningPage';
import type { CustomerSignatureResult } from '#/contracts/signature/CustomerSignature';
import type { JobSignatureProps } from '#/contracts/signature/JobSignaturePage';
import type { MySignatureProps } from '#/contracts/signature/MySignaturePage';
import type { ServiceFormSignatureProps } from '#/contracts/signature/ServiceFormSignaturePage';
import { page } from '#/kit/pages/page';
import type { ContractRecord } from '#/model/contract';
import type { CustomerRecord } from '#/model/customer';
import type { JobRecord } from '#/model/job';
import type { QuoteRecord } from '#/model/quote';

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

export interface MaintenanceContractEditorProps {
  customer: CustomerRecord;
  /** Without one, a new contract is entered. */
  contract?: ContractRecord;
}

/** "Bakım sözleşmeleri": customers whose devices are looked after regularly. */
export const maintenanceContractsPage = page(() =>
  import('#/contracts/upkeep/MaintenanceContractListPage').then(
    (module) => module.MaintenanceContractListPage,
  ),
);
/** For those who plan; others get `showContractPlanSheet`. */
export const maintenanceContractEditorPage = page<MaintenanceContractEditorProps>(() =>
  import('#/contracts/upkeep/MaintenanceContractEditorPage').then(
    (module) => module.MaintenanceContractEditorPage,
  ),
);

/** "Satış sözleşmesi" of the settings: the text that customers sign. */
export const contractTextPage = page(() =>
  import('#/contracts/sale/ContractTextSettingsPage').then((module) => module.ContractTextSettingsPage),
);
/** `openQuoteContract` knows which of the two comes next. */
export const contractSigningPage = page<{ quote: QuoteRecord }>(() =>
  import('#/contracts/sale/ContractSigningPage').then((module) => module.ContractSigningPage),
);
export const contractFirmSigningPage = page<ContractFirmSigningProps>(() =>
  import('#/contracts/sale/ContractFirmSigningPage').then((module) => module.ContractFirmSigningPage),
);

/** "Belgeler": everything on paper that one customer has got. */
export const customerDocumentsPage = page<{ customer: CustomerRecord }>(() =>
  import('#/contracts/customerPapers/CustomerDocumentsPage').then((module) => module.CustomerDocumentsPage),
);
