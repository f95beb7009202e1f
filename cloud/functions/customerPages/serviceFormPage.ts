import { formatDateDdMmYyyy, formatDateTime } from '#/kit/text/dates';
import { formatLira } from '#/kit/text/money';
import { appointment } from '#/model/appointment';
import { job, jobTotal } from '#/model/job';
import { serviceFormTitle } from '#/model/serviceFormTexts';
import { businessDisplayName, readUserProfile } from '#/model/user';
import type { Cloud, QueryDocumentSnapshot } from '#cloud/functions/cloud';
import { findByKey } from '#cloud/functions/customerPages/findByKey';
import { page, state, textRow } from '#cloud/functions/customerPages/page';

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
  { database, now }: Pick<Cloud, 'database' | 'now'>,
  key: string,
): Promise<string | undefined> {
  const found =
    (await findByKey(database, 'isler', 'dogrulamaAnahtari', key)) ??
    (await findByKey(database, 'randevular', 'dogrulamaAnahtari', key));
  if (!found) return undefined;
  const owner = await database.doc(found.ref.path.split('/').slice(0, 2).join('/')).get();
  if (!owner.exists) return undefined;
  const business = readUserProfile('', owner.data()!);
  const { formNo, date, total, signedAt, isCancelled } = readForm(found, now);
  const rows = [
    textRow('Form no', formNo === null ? '–' : String(formNo).padStart(4, '0')),
    textRow('Tarih', formatDateDdMmYyyy(date)),
    ...(total === undefined ? [] : [textRow('Tutar', formatLira(total))]),
    textRow('İmza zamanı', signedAt ? formatDateTime(signedAt) : 'İmzalanmadı'),
  ];
  return page(
    `${businessDisplayName(business)} · ${serviceFormTitle(business)}`,
    `${isCancelled ? state('Bu form iptal edildi.') : ''}<table class="list">${rows.join('')}</table>
    <p class="quiet">Elinizdeki formda başka bir bilgi yazıyorsa bizi arayın.</p>`,
    business,
  );
}

function readForm(found: QueryDocumentSnapshot, now: Date): Form {
  if (found.ref.path.split('/')[2] === 'isler') {
    const { formNo, tarih, imzaTarihi, iptal, ...priced } = job.read(found.id, found.data(), now);
    const total = jobTotal(priced);
    return { formNo, date: tarih, total, signedAt: imzaTarihi, isCancelled: iptal !== null };
  }
  const visit = appointment.read(found.id, found.data(), now);
  const { formNo, baslama, zaman, musteriImzaTarihi: signedAt } = visit;
  return { formNo, date: baslama ?? zaman, signedAt, isCancelled: visit.durum === 'iptal' };
}
