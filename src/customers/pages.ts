import { page } from '#/kit/pages/page';
import type { CustomerRecord } from '#/model/customer';
import type { CustomerDeviceRecord } from '#/model/device';
import type { LeadRecord } from '#/model/lead';

export const customerListPage = page(() =>
  import('#/customers/list/CustomersPage').then((module) => module.CustomersPage),
);

export interface CustomerPageProps {
  customerId: string;
  /** Just entered: a phone busy with its first lists comes to him seconds later. */
  entered?: CustomerRecord;
}
export const customerPage = page<CustomerPageProps>(() =>
  import('#/customers/card/CustomerDetailPage').then((module) => module.CustomerDetailPage),
);

export interface CustomerEditorProps {
  /** Without one, a new customer is entered. */
  customer?: CustomerRecord;
  /** A name or a phone number that was typed where the new customer was missed. */
  initialText?: string;
  /** Opened right after a phone call with the person. */
  afterCall?: boolean;
  /** Closes with the saved customer, for whoever needs one; otherwise his page opens. */
  pickMode?: boolean;
}
export const customerEditorPage = page<CustomerEditorProps, CustomerRecord>(() =>
  import('#/customers/editor/CustomerEditorPage').then((module) => module.CustomerEditorPage),
);

export const afterCallPage = page(() =>
  import('#/customers/editor/AfterCallPage').then((module) => module.AfterCallPage),
);

export interface DeviceEditorProps {
  customerId: string;
  /** Without one, a new device is entered. */
  device?: CustomerDeviceRecord;
  /** The trade that a new one begins with; otherwise the first of the business. */
  meslekId?: string;
}
export const deviceEditorPage = page<DeviceEditorProps>(() =>
  import('#/customers/device/CustomerDeviceEditorPage').then((module) => module.CustomerDeviceEditorPage),
);

/** "Ara": one field for customers, devices, jobs and quotes. */
export const searchPage = page(() =>
  import('#/customers/search/GlobalSearchScreen').then((module) => module.GlobalSearchScreen),
);

/** "Alacaklar": who owes the business money. */
export const receivablesPage = page(() =>
  import('#/customers/receivables/ReceivablesPage').then((module) => module.ReceivablesPage),
);

/** For those who run Ortafel: whom they want to win as users. */
export const prospectListPage = page(() =>
  import('#/customers/leads/ProspectListPage').then((module) => module.ProspectListPage),
);
export const leadEditorPage = page<{ lead?: LeadRecord }>(() =>
  import('#/customers/leads/LeadEditorPage').then((module) => module.LeadEditorPage),
);
