import { useAppState } from '#/account/appState';
import { CustomerSignature, type CustomerSignatureResult } from '#/contracts/signature/CustomerSignature';
import { jobSignatureRefusal, writeJobSignature } from '#/contracts/signature/writeJobSignature';
import { asItStands } from '#/data/asItStands';
import { jobAsOfNow } from '#/data/jobQueries';
import { usePage } from '#/kit/pages/usePage';
import { formatLira } from '#/kit/text/money';
import { type CustomerRecord, customerNameForDocuments } from '#/model/customer';
import { type JobRecord, jobTotal, jobWorkSummary } from '#/model/job';
import { toBase64 } from '#/platform/base64';

export interface JobSignatureProps {
  job: JobRecord;
  customer?: CustomerRecord;
}

/** Closes with the signed job. */
export function JobSignaturePage({ job, customer }: JobSignatureProps) {
  const { repository } = useAppState();
  const { close, isOpen } = usePage<JobRecord>();

  async function saveCustomerSignatureForJob({ png, name }: CustomerSignatureResult) {
    const latest = await asItStands(jobAsOfNow(repository, job.id), (one) => jobSignatureRefusal(one, job));
    if (!isOpen()) return;
    // Behind this page stands the job as it is now.
    if (!latest) return close();
    const signature = { imza: toBase64(png), imzaAd: name, imzaTarihi: new Date() };
    writeJobSignature(repository, job, signature);
    close({ ...job, ...signature });
  }

  return (
    <CustomerSignature
      summary={`${jobWorkSummary(job)} · toplam ${formatLira(jobTotal(job))}`}
      note="Müşteri, servis formundaki işi ve tutarı imzasıyla onaylar. İmzadan sonra tutar ve malzeme değiştirilemez."
      initialName={customer ? customerNameForDocuments(customer.ad, customer.isletme) : ''}
      saveLabel="İmzayı kaydet"
      onSigned={saveCustomerSignatureForJob}
    />
  );
}
