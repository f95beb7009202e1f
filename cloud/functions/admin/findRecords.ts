import { foldForSearch } from '#/kit/text/turkish';
import { customer } from '#/model/customer';
import { customerRecords } from '#cloud/functions/admin/customerRecords';
import { describeRecord } from '#cloud/functions/admin/describeRecord';
import { callable } from '#cloud/functions/callable';
import { isAdministrator } from '#cloud/functions/caller';
import { given } from '#cloud/functions/given';
import type { Found, Reader } from '#cloud/functions/reader';
import { refusals } from '#cloud/functions/refusal';

const kinds = ['musteri', 'teklif', 'servisFormu', 'is'] as const;
const most = 50;

/** Finds the record that a business has opened by mistake. */
export const findRecords = callable({
  name: 'yoneticiBelgeAra',
  seconds: 120,
  arguments: { uid: given.id, tur: given.oneOf(kinds), aranan: given.textUpTo(200) },
  may: isAdministrator,
  async run({ args: { uid, tur, aranan }, cloud }, read) {
    const root = `users/${uid}`;
    if (!(await read.document(root))) throw refusals.notFound();
    const found = (await search(tur, aranan.trim(), root, read))
      .flatMap((one) => {
        const described = describeRecord(one.kol, one.id, one.fields, cloud.now);
        return described ? [{ ...one, described }] : [];
      })
      .sort((a, b) => b.described.tarih.getTime() - a.described.tarih.getTime())
      .slice(0, most);

    const sonuclar: object[] = [];
    for (const { kol, id, described } of found) {
      const { baslik, alt, iptal } = described;
      const own = kol === 'musteriler' ? await ofCustomer(id, root, read) : {};
      sonuclar.push({ kol, id, baslik, alt, iptal, ...own });
    }
    return { answer: { sonuclar } };
  },
});

async function ofCustomer(id: string, root: string, read: Reader) {
  const devices = await read.list(`${root}/cihazlar`, (all) => all.where('musteriId', '==', id));
  return { belgeler: await customerRecords(id, root, read), cihaz: devices.length };
}

type Hit = Found & { kol: string };

async function search(
  kind: (typeof kinds)[number],
  sought: string,
  root: string,
  read: Reader,
): Promise<Hit[]> {
  const inCollection = async (kol: string, narrow?: Parameters<Reader['list']>[1]) =>
    (await read.list(`${root}/${kol}`, narrow)).map((one) => ({ ...one, kol }));
  const number = /^\d+$/.test(sought) ? Number(sought) : undefined;
  if (!sought) return [];

  if (kind === 'teklif') {
    return number ? inCollection('teklifler', (all) => all.where('no', '==', number)) : [];
  }
  if (kind === 'servisFormu') {
    if (!number) return [];
    const jobs = await inCollection('isler', (all) => all.where('formNo', '==', number));
    return [...jobs, ...(await inCollection('randevular', (all) => all.where('formNo', '==', number)))];
  }
  const customers = (await inCollection('musteriler')).filter(({ id, fields }) =>
    isAbout(customer.read(id, fields, new Date(0)), sought),
  );
  if (kind === 'musteri') return customers;
  const ids = new Set(customers.map((one) => one.id));
  const works = [...(await inCollection('isler')), ...(await inCollection('randevular'))];
  return works.filter(
    ({ id, fields }) =>
      id === sought || ids.has(String(fields.musteriId)) || hasName(String(fields.musteriAd ?? ''), sought),
  );
}

const hasName = (name: string, sought: string) => foldForSearch(name).includes(foldForSearch(sought));

/** Fewer than four digits would find half the town. */
function isAbout({ ad, tel }: { ad: string; tel: string }, sought: string): boolean {
  const digits = sought.replace(/\D/g, '');
  return hasName(ad, sought) || (digits.length >= 4 && tel.replace(/\D/g, '').includes(digits));
}
