import { formatDateDdMmYyyy, formatDateTime } from '#/kit/text/dates';
import { formatLira } from '#/kit/text/money';
import { appointment } from '#/model/appointment';
import { job, jobTotal } from '#/model/job';
import { dayOfWork, takenOverBy } from '#/model/jobOfVisit';
import { serviceFormTitle } from '#/model/serviceFormTexts';
import { businessDisplayName, readUserProfile } from '#/model/user';
import type { Cloud, QueryDocumentSnapshot } from '#cloud/functions/cloud';
import { findByKey } from '#cloud/functions/customerPages/findByKey';
import { page, state, textRow } from '#cloud/functions/customerPages/page';
import { isPossibleId } from '#cloud/functions/possibleId';

interface Form {
  formNo: number | null;
  date: Date;
  /** The form of a visit names none. */
  total?: number;
  signedAt: Date | null;
  isCancelled: boolean;
}

/**
 * What the business's record says of a printed form, to compare with the paper. Undefined for a key that no form
 * has.
 */
export async function serviceFormPage(
  cloud: Pick<Cloud, 'database' | 'now'>,
  key: string,
): Promise<string | undefined> {
  const { database } = cloud;
  const found =
    (await findByKey(database, 'isler', 'dogrulamaAnahtari', key)) ??
    (await findByKey(database, 'randevular', 'dogrulamaAnahtari', key));
  if (!found) return undefined;
  const root = found.ref.path.split('/').slice(0, 2).join('/');
  const owner = await database.doc(root).get();
  if (!owner.exists) return undefined;
  const business = readUserProfile('', owner.data()!);
  const { formNo, date, total, signedAt, isCancelled } = await readForm(found, root, cloud);
  const rows = [
    textRow('Form no', formNo === null ? '–' : String(formNo).padStart(4, '0')),
    textRow('Tarih', formatDateDdMmYyyy(date)),
    ...(total === undefined ? [] : [textRow('Tutar', formatLira(total))]),
    textRow('İmza zamanı', signedAt ? formatDateTime(signedAt) : 'İmzalanmadı'),
  ];
  return page(
    businessDisplayName(business),
    serviceFormTitle(business),
    `${isCancelled ? state('Bu form iptal edildi.') : ''}<table class="list">${rows.join('')}</table>
    <p class="quiet">Elinizdeki formda başka bir bilgi yazıyorsa bizi arayın.</p>`,
    business,
  );
}

async function readForm(
  found: QueryDocumentSnapshot,
  root: string,
  { database, now }: Pick<Cloud, 'database' | 'now'>,
): Promise<Form> {
  if (found.ref.path.split('/')[2] === 'isler') {
    const written = job.read(found.id, found.data(), now);
    const { formNo, tarih, iptal, imza, randevuId } = written;
    const visit =
      !imza && randevuId && isPossibleId(randevuId)
        ? (await database.doc(`${root}/randevular/${randevuId}`).get()).data()
        : undefined;
    const { imzaTarihi } = takenOverBy(written, visit && appointment.read('', visit, now));
    return {
      formNo,
      date: tarih,
      total: jobTotal(written),
      signedAt: imzaTarihi,
      isCancelled: iptal !== null,
    };
  }
  const visit = appointment.read(found.id, found.data(), now);
  const { formNo, musteriImzaTarihi: signedAt } = visit;
  return { formNo, date: dayOfWork(visit), signedAt, isCancelled: visit.durum === 'iptal' };
}
