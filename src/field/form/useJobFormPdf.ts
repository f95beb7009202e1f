import { useRef, useState } from 'react';
import { buildServiceFormPdf, type ServiceForm } from '#/field/formpdf/buildServiceFormPdf';
import { loadFormPhotos } from '#/field/formpdf/loadFormPhotos';
import { serviceFormVerificationLink } from '#/field/formpdf/serviceFormVerificationLink';
import { takenOverBy } from '#/model/jobOfVisit';
import type { JobPhoto } from '#/model/jobPhoto';

type Pdf = Promise<Uint8Array<ArrayBuffer>>;
type Printed = Omit<ServiceForm, 'photos' | 'verificationLink'> & { photos: readonly JobPhoto[] };

/**
 * The form of the job on screen, made anew only when something on it has changed. Preview, printing and sending take
 * the same one, unless a photo or the code was missing on it: then each asks for it again.
 */
export function useJobFormPdf(form: Printed) {
  const link = useRef<string>(undefined);

  async function buildServiceFormPdfBytes(): Promise<{ pdf: Awaited<Pdf>; isWhole: boolean }> {
    const photos = await loadFormPhotos(form.photos);
    link.current ??= await serviceFormVerificationLink('is', form.job);
    const pdf = await buildServiceFormPdf({ ...form, photos, verificationLink: link.current });
    return { pdf, isWhole: link.current !== undefined && photos.length === form.photos.length };
  }

  const key = printedContent(form);
  const [kept, keep] = useState(() => ({ key, load: keptBuild(buildServiceFormPdfBytes) }));
  let { load } = kept;
  if (kept.key !== key) {
    load = keptBuild(buildServiceFormPdfBytes);
    keep({ key, load });
  }
  return { load, hasCode: () => link.current !== undefined };
}

function keptBuild(build: () => Promise<{ pdf: Awaited<Pdf>; isWhole: boolean }>): () => Pdf {
  let latest: Pdf | undefined;
  return () => {
    latest ??= build().then(
      ({ pdf, isWhole }) => {
        if (!isWhole) latest = undefined;
        return pdf;
      },
      (error) => {
        latest = undefined;
        throw error;
      },
    );
    return latest;
  };
}

/**
 * Customers and devices change with every visit, the visit with each step of the office, and the job with its sending:
 * nothing of that is printed.
 */
function printedContent({ job, visit, customer, customerOnRecord, device, ...form }: Printed): string {
  const { formGonderildi, dogrulamaAnahtari, garantiHatirlatildi, odemeGunu, fotolar, ...printedJob } = job;
  return JSON.stringify({
    ...form,
    job: printedJob,
    takenOver: takenOverBy(job, visit),
    checklist: visit?.kontrolSonuclari.length ? [visit.kontrolListesi?.ad, visit.kontrolSonuclari] : [],
    customer: customer ? { ...customer, guncelleme: null, sonIs: null } : customerOnRecord,
    device: device && { ...device, sonBakim: null, bekletBitis: null },
  });
}
