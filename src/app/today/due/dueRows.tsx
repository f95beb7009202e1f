/*
 * The rows for due maintenance, ending warranties and due payments. Each fills an AttentionRow
 * with the customer's name, a detail line worked out for the current moment, and the action that
 * settles the matter.
 */
import { memo } from 'react';
import { useAppState } from '#/account/appState';
import { AttentionRow } from '#/app/today/due/AttentionRow';
import type { DueDevice, DueJob } from '#/app/today/due/dueRecords';
import { maintenanceDueDetail, paymentDueDetail, warrantyEndingDetail } from '#/app/today/due/dueTexts';
import { maintenanceReminderPage, warrantyReminderPage } from '#/app/today/pages';
import { takePaymentForJob } from '#/cash/payment/takePaymentForJob';
import { showJobActions } from '#/jobs/actions/showJobActions';
import { pushScreen } from '#/kit/pages/pageStack';
import { customerDisplayName } from '#/model/customer';

/**
 * memo skips the row while due is the same object, which dueRecords ensures for unchanged lists on
 * the same day. On a new day it builds new objects, so the detail line is worked out again with
 * the new date.
 */
export const MaintenanceDueRow = memo(function MaintenanceDueRow({ due }: { due: DueDevice }) {
  const { device, customer } = due;
  return (
    <AttentionRow
      title={customerDisplayName(customer)}
      detail={maintenanceDueDetail(device, new Date())}
      actionLabel="Hatırlat"
      onAction={() => void pushScreen(maintenanceReminderPage, { device, customer })}
    />
  );
});

export const WarrantyEndingRow = memo(function WarrantyEndingRow({ due }: { due: DueJob }) {
  const { repository } = useAppState();
  const { job, customer } = due;
  return (
    <AttentionRow
      title={customerDisplayName(customer)}
      detail={warrantyEndingDetail(job, new Date())}
      actionLabel="Hatırlat"
      onAction={() => void pushScreen(warrantyReminderPage, { job, customer })}
      onTap={() => showJobActions(repository, job)}
    />
  );
});

/**
 * Unlike the other two, the button sends no reminder but takes the payment; a tap on the row opens
 * the job's actions.
 */
export const PaymentDueRow = memo(function PaymentDueRow({ due }: { due: DueJob }) {
  const { repository } = useAppState();
  const { job, customer } = due;
  return (
    <AttentionRow
      title={customerDisplayName(customer)}
      detail={paymentDueDetail(job, new Date())}
      actionLabel="Ödeme al"
      onAction={() => takePaymentForJob(repository, job)}
      onTap={() => showJobActions(repository, job)}
    />
  );
});
