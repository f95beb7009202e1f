import { addDays, addMonths } from '#/kit/text/calendar';
import type { CustomerRecord } from '#/model/customer';
import { type CustomerDeviceRecord, device, deviceLine, deviceWithPlace } from '#/model/device';
import { maintainedAt, remindedAfter } from '#/model/deviceMaintenance';
import { type JobRecord, job, jobToMap, jobTotal } from '#/model/job';
import type { LineItem } from '#/model/lineItem';
import { type Built, buildBusiness } from '#cloud/local/demo/buildBusiness';
import { OwnBooks } from '#cloud/local/demo/OwnBooks';
import { phoneNumber } from '#cloud/local/demo/story/people';

const account = { uid: 'tekkisi', firm: 'Ege Kombi Servisi' };

const customers = {
  aslan: ['Nazlı Aslan', 'Yalı Mah. 6420 Sok. 9/2, Karşıyaka', 'Baymak', 'Lunatec'],
  sezer: ['Tolga Sezer', 'Bostanlı Mah. 1807 Sok. 12/5, Karşıyaka', 'Vaillant', 'ecoTEC'],
  gunes: ['Emine Güneş', 'Atakent Mah. 2031 Sok. 4/7, Karşıyaka', 'Demirdöküm', 'Ademix'],
  kurt: ['Orhan Kurt', 'Evka 4 Mah. 7044 Sok. 18, Bornova', 'Bosch', 'Condens 2200'],
  ates: ['Filiz Ateş', 'Kazımdirik Mah. 296 Sok. 21/3, Bornova', 'Baymak', 'Lunatec'],
} as const;

interface Place {
  owner: CustomerRecord;
  boiler: CustomerDeviceRecord;
}

const part = (ad: string, birimMaliyet: number, birimFiyat: number): LineItem => ({
  stokId: null,
  ad,
  miktar: 1,
  birim: 'adet',
  birimFiyat,
  birimMaliyet,
});

const atDevice = ({ boiler }: Place, nameOf = deviceWithPlace) => ({
  cihazId: boiler.id,
  cihazBaslik: nameOf(boiler),
});

/** One man, his van and his phone. */
export function onePerson(now: Date): Built {
  const since = addMonths(now, -13);
  const books = new OwnBooks(now, account);
  const changeBoiler = ({ boiler }: Place, fields: object) => {
    Object.assign(boiler, fields);
    books.documents[`cihazlar/${boiler.id}`] = device.whole(boiler);
  };
  const place = (id: keyof typeof customers, phone: number): Place => {
    const [ad, adres, marka, model] = customers[id];
    const owner = books.meet(id, since, { ad, tel: phoneNumber(phone), adres: `${adres}, İzmir` });
    const one = { owner, boiler: device.read(`${id}_kombi`, {}, since) };
    const kind = { meslekId: 'kombi', meslekAdi: 'Kombi', tur: 'Yoğuşmalı kombi', marka, model };
    const size = { secenekEtiketi: 'Kapasite', secenek: '24 kW' };
    changeBoiler(one, { musteriId: id, ...kind, ...size, konum: 'Mutfak', bakimAy: 12, sonBakim: since });
    return one;
  };

  const plan = (at: Place, zaman: Date, aciklama: string) => {
    books.visit(`plan_${at.owner.id}`, at.owner, { ...atDevice(at), zaman, aciklama });
    changeBoiler(at, { bekletBitis: remindedAfter(zaman) });
  };

  let formNo = 0;
  /** Who promises to pay the rest on a day has paid half of it. */
  const finish = (at: Place, zaman: Date, work: Partial<JobRecord>, odemeGunu: Date | null = null) => {
    formNo++;
    const [id, randevuId] = [`is${formNo}`, `ziyaret${formNo}`];
    const about = {
      musteriId: at.owner.id,
      ...atDevice(at, deviceLine),
      formNo,
      randevuId,
      yapan: account.firm,
    };
    const one: JobRecord = { ...job.read(id, {}, zaman), ...about, ...work, odemeGunu };
    const total = jobTotal(one);
    const odenen = odemeGunu ? total / 2 : total;
    books.documents[`isler/${id}`] = { ...jobToMap(one), odenen, kalan: total - odenen };
    books.take(at.owner, { isId: id }, { amount: odenen, method: odemeGunu ? 'Nakit' : 'Havale', on: zaman });
    const done = { durum: 'tamam', yolaCikis: zaman, baslama: zaman, kapanis: zaman, isId: id } as const;
    const aciklama = one.ariza || one.islemler.join(', ');
    books.visit(randevuId, at.owner, { ...atDevice(at), ...done, zaman, aciklama });
    books.touch(at.owner, zaman, zaman);
    if (!one.ariza) changeBoiler(at, maintainedAt(zaman));
  };

  const [aslan, sezer, gunes] = [place('aslan', 302), place('sezer', 303), place('gunes', 304)];
  const [kurt, ates] = [place('kurt', 305), place('ates', 306)];
  finish(ates, addDays(addMonths(books.day(0, 11), -12), 3), { islemler: ['Yıllık bakım'], iscilik: 1_900 });
  finish(sezer, books.day(-64, 15), { islemler: ['Petek temizliği', 'Yıllık bakım'], iscilik: 4_800 });
  const repair = { ariza: 'Sıcak su vermiyor', islemler: ['Arıza', 'Parça değişimi'], garantiAy: 6 };
  const valve = { malzemeler: [part('Üç yollu vana', 1_150, 1_900)], iscilik: 1_500 };
  finish(kurt, books.day(-9, 10), { ...repair, ...valve }, books.day(0, 0));
  finish(gunes, books.day(-1, 14), { islemler: ['Yıllık bakım'], iscilik: 2_500 });

  plan(aslan, books.later(1), 'Kombi yıllık bakımı');
  plan(sezer, books.later(3), 'Kombi ateşlemiyor');
  plan(kurt, books.day(2, 10), 'Kombi yıllık bakımı');
  books.offer(ates.owner, {
    no: 1,
    tarih: books.day(-4, 17),
    kararTarihi: books.day(0, 0),
    aciklama: 'Yeni kombi ve montajı',
    malzemeler: [part('Baymak Lunatec 24 kW', 38_000, 46_500), part('Baca seti', 1_400, 2_200)],
    iscilik: 9_500,
  });

  return buildBusiness({
    owner: account.uid,
    since,
    profile: {
      firmaAdi: account.firm,
      yetkiliAdi: 'Kerem Doğan',
      firmaTel: phoneNumber(301),
      meslekler: ['kombi'],
      sonTeklifNo: 1,
      sonFormNo: formNo,
    },
    documents: books.documents,
  });
}
