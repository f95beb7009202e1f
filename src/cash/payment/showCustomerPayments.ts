import { CustomerPaymentsSheet } from '#/cash/payment/CustomerPaymentsSheet';
import { openDialog } from '#/kit/pages/pageStack';
import type { CustomerRecord } from '#/model/customer';

/** "Alınan ödemeler" */
export const showCustomerPayments = (customer: CustomerRecord): Promise<void> =>
  openDialog(CustomerPaymentsSheet, { customer });
