/*
 * Gathers what a numbered form needs and returns it as one object of state and actions. Customer,
 * device, visit and saved signature are read live; from them follow the PDF, the reason for
 * refusing and the steps, worked out anew on each render. Sending waits for those reads, shares
 * the file and then marks the job as sent. Signing leads on to sending through an effect, once the
 * signed job has come back in, and closing is handed the same send function.
 */
import { useEffect, useState } from 'react';
import { of } from 'rxjs';
import { useAppState, useBusiness } from '#/account/appState';
import { useCustomer } from '#/account/useCustomer';
import { useDevice } from '#/account/useDevice';
import { useTrades } from '#/account/useTrades';
import { jobSignaturePage } from '#/contracts/pages';
import { watchAppointment } from '#/data/appointmentQueries';
import { watchSavedSignature } from '#/data/contractQueries';
import { hasAnswered, useOnceRead } from '#/data/useOnceRead';
import { useWatch } from '#/data/useWatch';
import { closeJob } from '#/field/closing/closeJob';
import { markServiceFormSent, wasServiceFormSharedOnDevice } from '#/field/form/formShared';
import { type FormState, formSteps, sendRefusal } from '#/field/form/formSteps';
import { useJobFormPdf } from '#/field/form/useJobFormPdf';
import {
  serviceFormCustomerBlock,
  serviceFormFileName,
  serviceFormShareText,
} from '#/field/formpdf/serviceFormTexts';
import { jobOfTechnician, ownerSignature, teamSignature } from '#/field/formpdf/staffSignature';
import { useBusy } from '#/kit/controls/useBusy';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { pushScreen } from '#/kit/pages/pageStack';
import { usePage } from '#/kit/pages/usePage';
import { printPdf, reportPdfFailure, sharePdf } from '#/kit/pdf/sendPdf';
import type { JobRecord } from '#/model/job';
import { maintenanceWorkKindsFor } from '#/model/serviceCategories/lookups';
import { businessDisplayName } from '#/model/user';

interface JobForm {
  job: JobRecord;
  formNo: number;
  /** The visit that is closed from here. */
  visitId: string | undefined;
}

/** The numbered form on screen with all that belongs to it, and what can be done with it. */
export function useJobForm({ job, formNo, visitId }: JobForm) {
  const session = useAppState();
  const { repository } = session;
  const business = useBusiness();
  const page = usePage();
  const trades = useTrades();
  // Undefined means not read yet, null that there is none. The two lines below merge them for the
  // PDF, so the wait in `onceRead` has to look at `found`.
  const found = { customer: useCustomer(job.musteriId), device: useDevice(job.cihazId) };
  const customer = found.customer ?? undefined;
  const device = found.device ?? undefined;
  // A job without a visit gets null at once, which counts as an answer; undefined would leave a
  // team's form waiting for good.
  const watchedVisit = useWatch(
    () => (job.randevuId ? watchAppointment(repository, job.randevuId) : of(null)),
    [repository, job.randevuId],
  );
  const { value: visit, error: visitFailure } = watchedVisit;
  // In a team the signer is known only after the visit has loaded, and the signature watch then
  // starts again for him. Whoever works alone signs as the business itself.
  const signer = business.isletme ? visit?.atananUid : repository.businessId;
  const watchedSignature = useWatch(
    () => (signer ? watchSavedSignature(repository, signer) : of(null)),
    [repository, signer],
  );
  const signature = watchedSignature.value;
  const staffSignature = business.isletme
    ? teamSignature(visit, signature)
    : ownerSignature(signature, business.yetkiliAdi.trim() || businessDisplayName(business), job.tarih);

  const [withPhotos, setWithPhotos] = useState(true);
  const onRecord = serviceFormCustomerBlock(job, visit);
  // A team's PDF names the technician, but through a changed copy: the steps, the signature page
  // and closing keep the job as it was recorded.
  const pdf = useJobFormPdf({
    job: business.isletme ? jobOfTechnician(job, visit) : job,
    visit,
    formNo,
    business,
    customer,
    customerOnRecord: onRecord,
    device,
    photos: withPhotos ? job.fotolar : [],
    maintenanceKinds: maintenanceWorkKindsFor(trades, device),
    staffSignature,
  });
  // The preview may draw with what is there so far, but a file that leaves the app must not lack a
  // customer or signature still being read. `load` and `addressee` travel together so that file
  // and message come from the same reading.
  const onceRead = useOnceRead(
    { load: pdf.load, addressee: customer ?? onRecord },
    found.customer !== undefined &&
      found.device !== undefined &&
      hasAnswered(watchedVisit) &&
      hasAnswered(watchedSignature),
  );

  const [sharedHere, setSharedHere] = useState(false);
  useEffect(() => {
    void wasServiceFormSharedOnDevice(job.id).then((wasShared) => wasShared && setSharedHere(true));
  }, [job.id]);
  // Either mark is enough. After sharing, the phone knows at once, while `formGonderildi` may
  // still be null until the write comes back.
  const sent = job.formGonderildi !== null || sharedHere;

  const state: FormState = { job, isTeam: business.isletme, visit, visitFailed: visitFailure !== undefined };
  const refusal = sendRefusal(state);
  const [sending, runOnce] = useBusy();

  const sendServiceForm = () =>
    runOnce(async () => {
      // Checked here as well as on the button, since closing the job can call this function too.
      if (refusal) return showSnackMessage(refusal);
      try {
        const { load, addressee } = await onceRead();
        const bytes = await load();
        // Building the PDF takes time; if the page was left meanwhile, no share sheet should open.
        if (!page.isOpen()) return;
        const message = serviceFormShareText({
          customer: addressee,
          formNo,
          business,
          hasCode: pdf.hasCode(),
        });
        // A share that didn't go through leaves no mark, so gonder stays the current step.
        if (!(await sharePdf(bytes, serviceFormFileName(formNo), message))) return;
        markServiceFormSent(repository, job.id);
        setSharedHere(true);
      } catch (error) {
        reportPdfFailure(error);
      }
    });

  // What is sent after signing carries the signature: the signed job has to arrive here first.
  const [sendsOnceSigned, setSendsOnceSigned] = useState(false);
  // Without a dependency list this runs after each render, so the send it starts belongs to the
  // render that holds the signed job. The flag is cleared first; otherwise the next render would
  // send again.
  useEffect(() => {
    if (!sendsOnceSigned || !job.imza) return;
    setSendsOnceSigned(false);
    void sendServiceForm();
  });

  async function openCustomerSignature() {
    const signed = await pushScreen(jobSignaturePage, { job, ...(customer && { customer }) });
    // Signing doesn't send a form that is still refused, nor one the customer already has.
    if (signed && page.isOpen() && !refusal && !sent) setSendsOnceSigned(true);
  }

  async function closeJobFromPage() {
    if (!visitId) return;
    // `formNo` is put in because the record may still lack a number that `useFormNumber` has just
    // been given.
    const closing = {
      appointmentId: visitId,
      job: { ...job, formNo },
      sendForm: sendServiceForm,
      formWasSent: sent,
    };
    if (await closeJob(session, page, closing)) page.close();
  }

  return {
    job,
    formNo,
    state,
    refusal,
    staffSignature,
    sent,
    sending,
    canClose: visitId !== undefined,
    steps: formSteps(state, { sent, canClose: visitId !== undefined }),
    withPhotos,
    setWithPhotos,
    loadPdf: pdf.load,
    // Printing skips `refusal` and sets no mark: a cancelled or unchecked form can be printed and
    // still counts as unsent.
    print: () => printPdf(async () => (await onceRead()).load(), serviceFormFileName(formNo)),
    actions: { imzalat: openCustomerSignature, gonder: sendServiceForm, kapat: closeJobFromPage },
  };
}
export type JobFormOnPage = ReturnType<typeof useJobForm>;
