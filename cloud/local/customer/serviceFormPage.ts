import { formatDateDdMmYyyy, formatDateTime } from '#/kit/text/dates';
import { formatLira } from '#/kit/text/money';
import { appointment } from '#/model/appointment';
import { job, jobTotal } from '#/model/job';
import { serviceFormTitle } from '#/model/serviceFormTexts';
import { businessDisplayName, readUserProfile } from '#/model/user';
import { findByKey } from '#cloud/local/customer/findByKey';
import { page, state, textRow } from '#cloud/local/customer/quotePage';
import { readableFields } from '#cloud/local/documents/plainValues';
import type { DocumentStore, StoredDocument } from '#cloud/local/documents/types';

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
export function serviceFormPage(store: DocumentStore, key: string, now: Date): string | undefined {
  const found =
    findByKey(store, 'isler', 'dogrulamaAnahtari', key) ??
    findByKey(store, 'randevular', 'dogrulamaAnahtari', key);
  const owner = found && store.get(found.path.split('/').slice(0, 2).join('/'));
  if (!owner) return undefined;
  const business = readUserProfile('', readableFields(owner.fields));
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
  );
}

function readForm({ path, fields }: StoredDocument, now: Date): Form {
  const [, , collection, id = ''] = path.split('/');
  if (collection === 'isler') {
    const { formNo, tarih, imzaTarihi, iptal, ...priced } = job.read(id, readableFields(fields), now);
    const total = jobTotal(priced);
    return { formNo, date: tarih, total, signedAt: imzaTarihi, isCancelled: iptal !== null };
  }
  const visit = appointment.read(id, readableFields(fields), now);
  const { formNo, baslama, zaman, musteriImzaTarihi: signedAt } = visit;
  return { formNo, date: baslama ?? zaman, signedAt, isCancelled: visit.durum === 'iptal' };
}
