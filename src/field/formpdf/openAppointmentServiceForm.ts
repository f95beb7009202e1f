/*
 * Opens the preview of the service form for a visit, before there is a job for it. The form number
 * comes first, as nothing can be shown without it; then customer and technician's signature are
 * read side by side, and the visit is turned into a job without prices. The preview gets a build
 * function instead of a finished PDF, so photos and verification link are fetched only when it
 * asks for the document. A customer or signature that can't be read doesn't stop the form.
 */
import { firstValueFrom } from 'rxjs';
import { within } from '#/data/cloudFailure';
import { watchSavedSignature } from '#/data/contractQueries';
import { requestDocumentNumber } from '#/data/dataFunctions';
import { readOne } from '#/data/query';
import type { DataRepository } from '#/data/repository';
import { buildServiceFormPdf } from '#/field/formpdf/buildServiceFormPdf';
import { loadFormPhotos } from '#/field/formpdf/loadFormPhotos';
import {
  serviceFormCustomerBlock,
  serviceFormFileName,
  serviceFormShareText,
} from '#/field/formpdf/serviceFormTexts';
import { hasVerificationKey, serviceFormVerificationLink } from '#/field/formpdf/serviceFormVerificationLink';
import { teamSignature } from '#/field/formpdf/staffSignature';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { isOpen, openViews, pushScreen } from '#/kit/pages/pageStack';
import { pdfPreviewPage } from '#/kit/pdf/pages';
import type { AppointmentRecord } from '#/model/appointment';
import { customer as customerRecord } from '#/model/customer';
import { jobOfVisit } from '#/model/jobOfVisit';

/** The form of a visit that isn't booked as a job yet: it shows the work, not the prices. */
export async function openAppointmentServiceForm(
  repository: DataRepository,
  visit: AppointmentRecord,
): Promise<void> {
  // Noted before the first wait, since another view may be on top by the time the answers arrive.
  const caller = openViews.get().at(-1);
  // A visit that has its number keeps it; a new one is requested only when there is none.
  const formNo =
    visit.formNo ??
    (await requestDocumentNumber(repository, 'form', { collection: 'randevular', id: visit.id }));
  if (!formNo) {
    showSnackMessage('Servis formunun numarası bağlanınca verilir; internet gelince formu yeniden aç.');
    return;
  }
  const [customer, technician] = await Promise.all([
    customerOf(repository, visit),
    technicianSignature(repository, visit),
  ]);
  // Whoever left the calling screen meanwhile doesn't get a preview pushed over what he is doing
  // now.
  if (caller && !isOpen(caller)) return;

  const { business } = repository;
  const job = jobOfVisit(visit, formNo);
  const onRecord = serviceFormCustomerBlock(job, visit);
  const isApproved = visit.kontrol === 'tamam';
  void pushScreen(pdfPreviewPage, {
    title: `Servis formu · No ${formNo}`,
    fileName: serviceFormFileName(formNo),
    message: serviceFormShareText({
      customer: customer ?? onRecord,
      formNo,
      business,
      hasCode: hasVerificationKey(visit),
    }),
    ...(!isApproved && {
      notice: 'Teslim onaylanınca (yetkili imzası basılınca) müşteriye gönderilir.',
    }),
    build: async () =>
      buildServiceFormPdf({
        job,
        formNo,
        business,
        customer,
        customerOnRecord: onRecord,
        photos: await loadFormPhotos(visit.fotolar),
        verificationLink: await serviceFormVerificationLink('randevu', visit),
        visit,
        staffSignature: teamSignature(visit, technician),
        withoutPrices: true,
      }),
  });
}

/** Undefined when the record is gone, may not be read, or takes too long: the visit knows enough of him. */
async function customerOf(repository: DataRepository, { musteriId }: AppointmentRecord) {
  if (!musteriId) return undefined;
  const reading = readOne(repository.path('musteriler', musteriId), customerRecord.read);
  // A failed or late reading and a missing record all end as undefined, and the form then uses the
  // customer block made from the visit.
  return (await within(5, reading).catch(() => null)) ?? undefined;
}

/**
 * Asks for the signature only when someone is assigned and the visit is approved, so an unapproved
 * form doesn't carry it from here.
 */
async function technicianSignature(repository: DataRepository, { atananUid, kontrol }: AppointmentRecord) {
  if (!atananUid || kontrol !== 'tamam') return null;
  try {
    // Takes the first value of the watched signature and stops listening; an error or a timeout is
    // logged and counts as no signature.
    return await within(5, firstValueFrom(watchSavedSignature(repository, atananUid)));
  } catch (error) {
    console.error('Ustanın imzası okunamadı: ', error);
    return null;
  }
}
