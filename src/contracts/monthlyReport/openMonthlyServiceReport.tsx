import type { SessionState } from '#/account/SessionState';
import {
  monthlyReportFileName,
  monthlyReportMessage,
  reportMonths,
  serviceJobsInMonth,
} from '#/contracts/monthlyReport/monthlyReport';
import { soon } from '#/data/soon';
import { SheetFrame } from '#/kit/dialogs/DialogFrame';
import { openDialog, pushScreen } from '#/kit/pages/pageStack';
import { pdfPreviewPage } from '#/kit/pdf/pages';
import { formatMonthYear, monthKey } from '#/kit/text/dates';
import { ListRow } from '#/kit/views/ListRow';
import type { CustomerRecord } from '#/model/customer';
import { customerDevices, deviceLine } from '#/model/device';
import type { DoneWork } from '#/model/jobOfVisit';

/** Asks for a month, and shows what was done in it as the customer will get it. */
export async function openMonthlyServiceReport(
  { devices, repository: { business } }: SessionState,
  customer: CustomerRecord,
  jobs: readonly DoneWork[],
): Promise<void> {
  const month = await openDialog(ReportMonthSheet, { jobs, now: new Date() });
  if (!month) return;
  pushScreen(pdfPreviewPage, {
    title: `Servis raporu · ${formatMonthYear(month)}`,
    fileName: monthlyReportFileName(month, customer),
    message: monthlyReportMessage(month, customer, business),
    build: async () => {
      const { buildMonthlyServiceReportPdf } = await import(
        '#/contracts/monthlyReport/buildMonthlyServiceReportPdf'
      );
      const own = customerDevices(await soon(devices), customer.id);
      return buildMonthlyServiceReportPdf({
        month,
        customer,
        business,
        jobs: serviceJobsInMonth(jobs, month),
        deviceLabels: new Map(own.map((device) => [device.id, deviceLine(device)])),
      });
    },
  });
}

interface ReportMonthSheetProps {
  jobs: readonly DoneWork[];
  now: Date;
  close: (month?: Date) => void;
}

function ReportMonthSheet({ jobs, now, close }: ReportMonthSheetProps) {
  return (
    <SheetFrame title="Hangi ayın raporu?">
      {reportMonths(now).map((month) => {
        const count = serviceJobsInMonth(jobs, month).length;
        return (
          <div key={monthKey(month)} style={{ opacity: count > 0 ? 1 : 0.55 }}>
            <ListRow
              title={formatMonthYear(month)}
              detail={count > 0 ? `${count} iş` : 'Bu ayda iş yok'}
              {...(count > 0 && { onTap: () => close(month) })}
            />
          </div>
        );
      })}
    </SheetFrame>
  );
}
