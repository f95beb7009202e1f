import { type AppointmentRecord, appointment } from '#/model/appointment';
import type { MaterialRequestRecord } from '#/model/materialRequest';
import { isSupplyAtDepot } from '#/model/materialRequestState';
import { isSaleOfVisit, quote } from '#/model/quote';
import type { Write } from '#/model/writes';
import type { Reader } from '#cloud/functions/reader';

/** What a cancellation has changed elsewhere, kept so that reopening undoes exactly that. */
interface Undone {
  ekler: string[];
  teklifId: string;
  kesifId: string;
}
const bookPath = (root: string, visitId: string) => `${root}/islenen/iptal_${visitId}`;

/** The depot stops preparing, and the sale waits for a day again: without a team as the open offer that it was. */
export async function cancelledVisit(
  { id, teklifId, verilenTeklifId }: AppointmentRecord,
  requests: readonly MaterialRequestRecord[],
  root: string,
  read: Reader,
): Promise<Write[]> {
  const path = bookPath(root, id);
  if (await read.document(path)) return [];
  const requestPath = (requestId: string) => `${root}/malzemeTalepleri/${requestId}`;
  const atDepot = requests.filter(isSupplyAtDepot);
  const extras = atDepot.filter(({ tur, durum }) => tur === 'ek' && durum === 'bekliyor');
  // What was laid out has to go back on the shelf.
  const lists = atDepot.filter((one) => !extras.includes(one) && !one.randevuIptal);
  const quoteId = teklifId ?? verilenTeklifId;
  const sale = quoteId ? await read.record(quote, `${root}/teklifler/${quoteId}`) : undefined;
  const waits = sale && isSaleOfVisit(sale, id);
  const [survey] = await read.records(appointment, `${root}/randevular`, (all) =>
    all.where('sonrakiRandevuId', '==', id).limit(1),
  );

  const writes: Write[] = [
    ...lists.map((one) => ({ path: requestPath(one.id), update: { randevuIptal: true } })),
    ...extras.map((one) => ({ path: requestPath(one.id), update: { durum: 'iptal' } })),
  ];
  if (waits) {
    const isTeam = (await read.document(root))?.isletme;
    const update = { randevuId: null, ...(!isTeam && { durum: 'gonderildi' }) };
    writes.push({ path: `${root}/teklifler/${sale.id}`, update });
  }
  if (survey) writes.push({ path: `${root}/randevular/${survey.id}`, update: { sonrakiRandevuId: null } });
  if (writes.length === 0) return [];
  const undone: Undone = {
    ekler: extras.map((one) => one.id),
    teklifId: waits ? sale.id : '',
    kesifId: survey?.id ?? '',
  };
  return [...writes, { path, set: { ...undone } }];
}

const isLate = ({ tur, randevuIptal }: MaterialRequestRecord) => tur === 'ek' && randevuIptal;

/** Nothing for a visit that was never cancelled. What others have decided meanwhile stays. */
export async function reopenedVisit(
  { id }: AppointmentRecord,
  requests: readonly MaterialRequestRecord[],
  root: string,
  read: Reader,
): Promise<Write[]> {
  const path = bookPath(root, id);
  const undone = (await read.document(path)) as Undone | undefined;
  if (!undone && !requests.some((one) => one.randevuIptal)) return [];
  const writes: Write[] = undone ? [{ path, delete: true }] : [];
  for (const one of requests) {
    const requestPath = `${root}/malzemeTalepleri/${one.id}`;
    if (one.randevuIptal) writes.push({ path: requestPath, update: { randevuIptal: false } });
    if ((isLate(one) || undone?.ekler.includes(one.id)) && one.durum === 'iptal') {
      writes.push({ path: requestPath, update: { durum: 'bekliyor' } });
    }
  }
  const sale = undone?.teklifId
    ? await read.record(quote, `${root}/teklifler/${undone.teklifId}`)
    : undefined;
  // A team's offer is out again only when somebody has revised it: the customer hasn't said yes to that.
  const wasOpened = sale?.durum === 'gonderildi' && !(await read.document(root))?.isletme;
  if (sale && (sale.durum === 'kabul' || wasOpened) && sale.randevuId === null) {
    writes.push({ path: `${root}/teklifler/${sale.id}`, update: { durum: 'kabul', randevuId: id } });
  }
  const survey = undone?.kesifId
    ? await read.record(appointment, `${root}/randevular/${undone.kesifId}`)
    : undefined;
  if (survey && survey.sonrakiRandevuId === null) {
    writes.push({ path: `${root}/randevular/${survey.id}`, update: { sonrakiRandevuId: id } });
  }
  return writes;
}
