import { useAppState } from '#/account/appState';
import { paymentBesideTotal } from '#/cash/payment/paymentOutcome';
import { useLive } from '#/data/useLive';
import { JobMaterials } from '#/jobs/jobForm/JobMaterials';
import { JobPrice } from '#/jobs/jobForm/JobPrice';
import { JobWork } from '#/jobs/jobForm/JobWork';
import type { OpenedJobForm } from '#/jobs/jobForm/jobForm';
import { useJobEditor } from '#/jobs/jobForm/useJobEditor';
import { useSaveJob } from '#/jobs/jobForm/useSaveJob';
import { WarrantyAndDay } from '#/jobs/jobForm/WarrantyAndDay';
import { PageForm } from '#/kit/frames/PageForm';
import { PageSubject } from '#/kit/frames/PageSubject';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { TopBar } from '#/kit/frames/TopBar';
import { UnsavedChangesGuard } from '#/kit/pages/UnsavedChangesGuard';
import { formatMonthsPeriod } from '#/kit/text/durations';
import { formatLira } from '#/kit/text/money';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { BottomActionBar } from '#/kit/views/BottomActionBar';
import { Note } from '#/kit/views/Note';
import { customerDisplayName, findCustomerById } from '#/model/customer';

export function OpenJobForm({ opened }: { opened: OpenedJobForm }) {
  const customer = findCustomerById(useLive(useAppState().customers) ?? [], opened.customerId);
  const editor = useJobEditor(opened);
  const save = useSaveJob(editor);
  const { isNew, isTeam, isSelfDone, form, total, paidOnSale, problem } = editor;
  const endsVisit = isNew && opened.appointment !== undefined;

  return (
    <UnsavedChangesGuard isDirty={editor.isDirty}>
      <TopBar title={!isNew ? 'İşi düzenle' : isTeam && !isSelfDone ? 'Müşteri tutarını yaz' : 'İşi bitir'} />
      <PageWidthBox>
        <PageForm gap={20}>
          {customer && <PageSubject>{customerDisplayName(customer)}</PageSubject>}
          <JobWork editor={editor} />
          <JobMaterials editor={editor} />
          <JobPrice editor={editor} />
          <WarrantyAndDay editor={editor} />
          <Note>
            {endsVisit
              ? 'Kaydedince servis formu oluşur ve açılır. Müşteriye göndermek isteğe bağlı; sonra işi kapatırsın.'
              : 'Servis formu kayda alınır, müşteriye gitmez. İstersen şimdi ya da sonra iş kaydından gönderirsin.'}
          </Note>
        </PageForm>
      </PageWidthBox>
      <BottomActionBar
        maxWidth={880}
        totalText={isNew ? formatLira(total) : undefined}
        totalDetail={joinNonBlankWithDot([
          paidOnSale ? '' : paymentBesideTotal(form.payment, total),
          form.garantiAy > 0 ? `${formatMonthsPeriod(form.garantiAy)} garanti` : 'garanti yok',
        ])}
        keepsLineForDetail
        primaryLabel="Kaydet"
        onPrimary={() => save(false)}
        secondaryLabel={endsVisit ? undefined : 'Kaydet ve müşteriye gönder'}
        onSecondary={() => save(true)}
        warningText={problem?.badge}
        statusText={problem?.text}
      />
    </UnsavedChangesGuard>
  );
}
