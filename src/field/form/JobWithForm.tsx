/*
 * Stands between a job and its form: nothing of the form is built until the job has a number.
 * `useFormNumber` supplies that number, and while it is missing the page explains why or waits.
 * With a number, `NumberedForm` calls `useJobForm` once and shares the result between the PDF
 * preview and the panel, side by side on a wide screen and stacked on a narrow one.
 */
import { JobFormPanel } from '#/field/form/JobFormPanel';
import { useFormNumber } from '#/field/form/useFormNumber';
import { useJobForm } from '#/field/form/useJobForm';
import { Card } from '#/kit/frames/Card';
import { TopBar } from '#/kit/frames/TopBar';
import { PdfPagesView } from '#/kit/pdf/PdfPagesView';
import { PdfPreviewWithSidePanel } from '#/kit/pdf/PdfPreviewWithSidePanel';
import { useIsWideLayout } from '#/kit/useIsWideLayout';
import { EmptyState } from '#/kit/views/EmptyState';
import { LoadingView } from '#/kit/views/LoadingView';
import { RetryView } from '#/kit/views/RetryView';
import { cancellationLine } from '#/model/cancellation';
import type { JobRecord } from '#/model/job';
import IconBlock from '~icons/ic/round-block';
import styles from './JobWithForm.module.css';

interface JobWithFormProps {
  job: JobRecord;
  /** The visit that is closed from here. */
  visitId: string | undefined;
}

export function JobWithForm({ job, visitId }: JobWithFormProps) {
  const { formNo, failed, retry } = useFormNumber(job);
  // Comes before the check for a cancelled job on purpose: one cancelled after it got its number
  // still opens, and can be printed. The message about cancelling is for jobs that never had a
  // number.
  if (formNo) return <NumberedForm job={job} formNo={formNo} visitId={visitId} />;
  return (
    <>
      <TopBar title="Servis formu" pageWidth="1152px" />
      {job.iptal ? (
        <EmptyState
          icon={IconBlock}
          title="İptal edilen işe form oluşturulmaz"
          message={`${cancellationLine(job.iptal)}. Bu işe servis formu numarası verilmedi; müşteriye form gitmez.`}
        />
      ) : failed ? (
        <RetryView
          title="Numara bağlanınca verilir"
          message="İş kaydedildi. Servis formunun numarasını sunucu verir; internet gelince form numarasıyla açılır."
          onRetry={retry}
        />
      ) : (
        <LoadingView />
      )}
    </>
  );
}

/**
 * A component of its own because hooks can't be called conditionally: this way `useJobForm` starts
 * only with a real `formNo`.
 */
function NumberedForm(form: JobWithFormProps & { formNo: number }) {
  // Held above both layouts, so the photo choice and a running send survive a change of width. The
  // preview itself is mounted anew then, as its parent changes.
  const page = useJobForm(form);
  const isWide = useIsWideLayout();
  const preview = <PdfPagesView load={page.loadPdf} />;
  return (
    <>
      <TopBar title={`Servis formu · No ${form.formNo}`} pageWidth="1152px" />
      {isWide ? (
        <PdfPreviewWithSidePanel
          preview={preview}
          side={
            <Card>
              <JobFormPanel page={page} />
            </Card>
          }
        />
      ) : (
        <>
          {preview}
          <footer className={styles.bottom} data-bottom-bar>
            <JobFormPanel page={page} />
          </footer>
        </>
      )}
    </>
  );
}
