import { formatDateLong } from '#/kit/text/dates';
import { formatLira } from '#/kit/text/money';
import { foldForSearch } from '#/kit/text/turkish';
import { type Described, describedLines, describeRecord } from '#cloud/functions/admin/describeRecord';
import { callable } from '#cloud/functions/callable';
import { isAdministrator } from '#cloud/functions/caller';
import { given } from '#cloud/functions/given';
import { refusals } from '#cloud/functions/refusal';

const most = 5000;
const sources = [
  { kol: 'teklifler', order: 'tarih' },
  { kol: 'isler', order: 'tarih' },
  { kol: 'randevular', order: 'zaman' },
  { kol: 'tahsilatlar', order: 'tarih' },
];

/** What is left of customers whose own record was deleted, newest customer first. */
export const removedCustomers = callable({
  name: 'kartiSilinenMusteriler',
  seconds: 120,
  arguments: { uid: given.id },
  may: (caller) => caller.rights.isOwner || isAdministrator(caller),
  async run({ args: { uid }, caller, cloud }, read) {
    if (uid !== caller.uid && !isAdministrator(caller)) throw refusals.noRight();
    const root = `users/${uid}`;
    const known = new Set<unknown>((await read.list(`${root}/musteriler`)).map((one) => one.id));
    const groups = new Map<string, { described: Described; belge: object }[]>();
    /** Of the newest visit that names one. */
    const phones = new Map<string, string>();
    const formsOfJobs = new Set<unknown>();
    let sinirli = false;
    for (const { kol, order } of sources) {
      const found = await read.list(`${root}/${kol}`, (all) => all.orderBy(order, 'desc').limit(most));
      sinirli ||= found.length === most;
      for (const { id, fields } of found) {
        if (kol === 'isler') formsOfJobs.add(fields.formNo);
        if (known.has(fields.musteriId)) continue;
        const described = describeRecord(kol, id, fields, cloud.now);
        const key = described && (described.musteriId || foldForSearch(described.musteriAd.trim()));
        if (!key) continue;
        if (fields.musteriTel && !phones.has(key)) phones.set(key, String(fields.musteriTel));
        // An appointment alone is a plan; with a form it is a document, unless its job has the same one.
        if (kol === 'randevular' && (!fields.formNo || formsOfJobs.has(fields.formNo))) continue;
        groups.set(key, [...(groups.get(key) ?? []), { described, belge: documentOf(kol, id, described) }]);
      }
    }

    const gruplar = [...groups]
      .map(([anahtar, documents]) => {
        const sorted = documents.sort((a, b) => b.described.tarih.getTime() - a.described.tarih.getTime());
        return {
          anahtar,
          ad: sorted.find((one) => one.described.musteriAd)?.described.musteriAd ?? '',
          tel: phones.get(anahtar) ?? '',
          sonTarih: sorted[0]!.described.tarih.getTime(),
          belgeler: sorted.map((one) => one.belge),
        };
      })
      .sort((a, b) => b.sonTarih - a.sonTarih);
    return { answer: { gruplar, sinirli } };
  },
});

function documentOf(kol: string, id: string, described: Described) {
  const { tur, baslik, alt, iptal, tarih, tutar, kalemler } = described;
  const satirlar = [['Tarih', formatDateLong(tarih)]];
  if (tutar > 0) satirlar.push(['Tutar', formatLira(tutar)]);
  return { kol, id, tur, baslik, alt, iptal, satirlar, kalemler: describedLines(kalemler) };
}
