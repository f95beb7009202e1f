import { addDays } from '#/kit/text/calendar';
import { collection, collectionToMap } from '#/model/collection';
import { deviceLine } from '#/model/device';
import { job, jobToMap } from '#/model/job';
import { stockCard, stockCardToMapForWrite } from '#/model/stockCard';
import { type Built, buildBusiness } from '#cloud/local/demo/buildBusiness';
import { newCustomer, newDevice } from '#cloud/local/demo/story/customers';
import { Firm } from '#cloud/local/demo/story/Firm';
import { goods } from '#cloud/local/demo/story/goods';
import { team } from '#cloud/local/demo/story/people';

const days = 3_000;

/** What a firm gathers in many years, without a story: for measurements. */
export function largeBusiness(now: Date, { customers = 5_000, cards = 3_000, jobs = 20_000 } = {}): Built {
  const firm = new Firm(addDays(now, -days), now);
  const { chance, diary } = firm;
  const dayOf = (index: number, count: number) =>
    addDays(firm.founded, Math.floor((index / count) * (days - 1)));

  for (let index = 0; index < customers; index++) {
    diary.now = dayOf(index, customers);
    const one = newCustomer(firm);
    for (let left = chance.whole(1, 2); left > 0; left--)
      newDevice(firm, one, chance.one(['klima', 'kombi']));
  }

  const empty = stockCard.read('', {}, now);
  for (let index = 0; index < cards; index++) {
    const { ad, birim, kategori, kritik, alis, satis } = goods[index % goods.length]!;
    const card = {
      ...empty,
      ad: `${ad} · ${index + 1}`,
      birim,
      kategori,
      kritik,
      miktar: chance.whole(0, 60),
    };
    const id = firm.newId();
    firm.write(`stok/${id}`, stockCardToMapForWrite(card, true));
    firm.write(`stokFiyatlari/${id}`, { satisFiyati: satis });
    firm.write(`stokMaliyetleri/${id}`, { alisFiyati: alis, ortalamaMaliyet: alis });
  }

  for (let index = 0; index < jobs; index++) {
    diary.now = dayOf(index, jobs);
    const customer = chance.one(firm.customers);
    const device = customer.devices[0]!;
    const id = firm.newId();
    const record = {
      ...job.read(id, {}, firm.now),
      musteriId: customer.id,
      cihazId: device.id,
      cihazBaslik: deviceLine(device),
      islemler: ['Bakım'],
      iscilik: chance.whole(10, 40) * 100,
      formNo: index + 1,
      garantiAy: chance.one([0, 0, 6]),
    };
    const isPaid = chance.happens(0.98);
    const odenen = isPaid ? record.iscilik : 0;
    firm.write(`isler/${id}`, { ...jobToMap(record), odenen, kalan: record.iscilik - odenen });
    if (!isPaid || index % 2 === 0) continue;
    const payment = {
      ...collection.read('', {}, firm.now),
      isId: id,
      musteriId: customer.id,
      yontem: 'Nakit',
    };
    const taken = { ...payment, musteriAd: customer.ad, tutar: odenen };
    firm.write(`tahsilatlar/${firm.newId()}`, collectionToMap(taken, 'Elif Şahin'));
  }

  return buildBusiness({
    owner: 'patron',
    team,
    profile: {
      isletme: true,
      firmaAdi: 'Poyraz İklimlendirme',
      yetkiliAdi: 'Nermin Poyraz',
      gizliTasindi: true,
      stokFiyatTasindi: true,
    },
    documents: Object.fromEntries(firm.books),
  });
}
