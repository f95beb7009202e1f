import { accountPassword } from '#cloud/functions/account/accountPassword';
import { accountSignIn } from '#cloud/functions/account/accountSignIn';
import { appointmentRight } from '#cloud/functions/account/appointmentRight';
import { closingRequest } from '#cloud/functions/account/closingRequest';
import { followOwner } from '#cloud/functions/account/followOwner';
import { forgottenPassword } from '#cloud/functions/account/forgottenPassword';
import { openEmployee, openTeamMember } from '#cloud/functions/account/openEmployee';
import { staffDepartments } from '#cloud/functions/account/staffDepartments';
import { staffPassword } from '#cloud/functions/account/staffPassword';
import { staffSignInState } from '#cloud/functions/account/staffSignInState';
import { deleteRecord } from '#cloud/functions/admin/deleteRecord';
import { findRecords } from '#cloud/functions/admin/findRecords';
import { moveCosts } from '#cloud/functions/admin/moveCosts';
import { removedCustomers } from '#cloud/functions/admin/removedCustomers';
import {
  backupNow,
  downloadBackup,
  listBackups,
  returnToBackup,
} from '#cloud/functions/backup/backupFunctions';
import { deleteAccount } from '#cloud/functions/backup/deleteAccount';
import { nightlyBackup } from '#cloud/functions/backup/nightlyBackup';
import type { Callable } from '#cloud/functions/callable';
import { copyCardsToVisit } from '#cloud/functions/customers/copyCardsToVisit';
import { deleteCustomers } from '#cloud/functions/customers/deleteCustomers';
import { followCustomer } from '#cloud/functions/customers/followCustomer';
import { followDevice } from '#cloud/functions/customers/followDevice';
import { knownNumber } from '#cloud/functions/customers/knownNumber';
import type { Daily } from '#cloud/functions/daily';
import { depotQuantities } from '#cloud/functions/field/depotQuantities';
import { proofPhotos } from '#cloud/functions/field/proofPhotos';
import { vehicleDeliveryAnswer } from '#cloud/functions/field/vehicleDeliveryAnswer';
import { vehicleMovements } from '#cloud/functions/field/vehicleMovements';
import { verificationKey } from '#cloud/functions/field/verificationKey';
import { forgetOldNotes } from '#cloud/functions/forgetOldNotes';
import { contractVisits, followContract } from '#cloud/functions/jobs/contractVisits';
import { followAppointment } from '#cloud/functions/jobs/followAppointment';
import { followIntake } from '#cloud/functions/jobs/followIntake';
import { followJob } from '#cloud/functions/jobs/followJob';
import { rememberVisit } from '#cloud/functions/jobs/rememberVisit';
import { activityLog } from '#cloud/functions/log/activityLog';
import { followMaterialRequest } from '#cloud/functions/material/followMaterialRequest';
import { olderMaterialRequests } from '#cloud/functions/material/olderMaterialRequests';
import { answerOffset } from '#cloud/functions/money/answerOffset';
import { cancelCollection } from '#cloud/functions/money/cancelCollection';
import { editRetailSale } from '#cloud/functions/money/editRetailSale';
import { followCashMovement } from '#cloud/functions/money/followCashMovement';
import { followCollection } from '#cloud/functions/money/followCollection';
import { followStaffMovement } from '#cloud/functions/money/followStaffMovement';
import { refundMoney } from '#cloud/functions/money/refundMoney';
import { deliverMessage } from '#cloud/functions/notify/deliverMessage';
import { phoneOwner } from '#cloud/functions/notify/phoneOwner';
import { teamMessages } from '#cloud/functions/notify/teamMessages';
import { documentNumber } from '#cloud/functions/numbers/documentNumber';
import { followInvoice } from '#cloud/functions/purchasing/followInvoice';
import { followPurchase } from '#cloud/functions/purchasing/followPurchase';
import { followSupplierMovement } from '#cloud/functions/purchasing/followSupplierMovement';
import { openInvoiceFile, readInvoiceFile } from '#cloud/functions/purchasing/invoiceFiles';
import { purchaseStep } from '#cloud/functions/purchasing/purchaseStep';
import { olderCounterSales } from '#cloud/functions/quotes/counterSalesNeedNoDay';
import { customerLinkKey } from '#cloud/functions/quotes/customerLinkKey';
import { firmSignature } from '#cloud/functions/quotes/firmSignature';
import { followQuote } from '#cloud/functions/quotes/followQuote';
import { marginCheck } from '#cloud/functions/quotes/marginCheck';
import { salesAppointment } from '#cloud/functions/quotes/salesAppointment';
import { addActivityFields } from '#cloud/functions/settings/addActivityFields';
import { documentExpiry } from '#cloud/functions/settings/documentExpiry';
import { documentSettings, setupEmail } from '#cloud/functions/settings/documentSettings';
import { followCompanyDocument } from '#cloud/functions/settings/followCompanyDocument';
import { priceLinkKey } from '#cloud/functions/settings/priceLinkKey';
import { countStep } from '#cloud/functions/stock/countStep';
import { firstStockCost } from '#cloud/functions/stock/firstStockCost';
import { followStockCard } from '#cloud/functions/stock/followStockCard';
import { followStockCost } from '#cloud/functions/stock/followStockCost';
import type { Trigger } from '#cloud/functions/trigger';

/** Everything that the hosted cloud and the local server run. What isn't in these tables doesn't exist. */
export const callables: Callable[] = [
  forgottenPassword,
  closingRequest,
  openEmployee,
  openTeamMember,
  staffSignInState,
  staffDepartments,
  appointmentRight,
  staffPassword,
  accountPassword,
  accountSignIn,
  documentSettings,
  setupEmail,
  addActivityFields,
  documentNumber,
  deleteCustomers,
  knownNumber,
  marginCheck,
  customerLinkKey,
  salesAppointment,
  editRetailSale,
  refundMoney,
  cancelCollection,
  answerOffset,
  countStep,
  purchaseStep,
  readInvoiceFile,
  openInvoiceFile,
  priceLinkKey,
  firmSignature,
  verificationKey,
  proofPhotos,
  depotQuantities,
  vehicleDeliveryAnswer,
  vehicleMovements,
  listBackups,
  backupNow,
  downloadBackup,
  returnToBackup,
  deleteAccount,
  findRecords,
  deleteRecord,
  removedCustomers,
  moveCosts,
];

export const triggers: Trigger[] = [
  deliverMessage,
  phoneOwner,
  followCustomer,
  copyCardsToVisit,
  followDevice,
  followQuote,
  followStockCard,
  followStockCost,
  firstStockCost,
  followMaterialRequest,
  followAppointment,
  rememberVisit,
  followJob,
  followIntake,
  followContract,
  followCollection,
  followCashMovement,
  followStaffMovement,
  followInvoice,
  followPurchase,
  followSupplierMovement,
  followOwner,
  followCompanyDocument,
  ...activityLog,
  ...teamMessages,
];

export const dailies: Daily[] = [
  nightlyBackup,
  forgetOldNotes,
  contractVisits,
  olderCounterSales,
  olderMaterialRequests,
  documentExpiry,
];
