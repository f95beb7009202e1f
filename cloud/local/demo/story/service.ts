import { addDays, addMonths } from '#/kit/text/calendar';
import { type CustomerDeviceRecord, deviceLine, deviceWithPlace } from '#/model/device';
import { job, jobMaterialsTotal, jobToMap } from '#/model/job';
import type { LineItem } from '#/model/lineItem';
import type { MaterialLine } from '#/model/materialLine';
import { checklists } from '#cloud/local/demo/story/checklists';
import { costDocument } from '#cloud/local/demo/story/costs';
import { type Customer, saveDevice, touchCustomer } from '#cloud/local/demo/story/customers';
import type { Firm } from '#cloud/local/demo/story/Firm';
import { good } from '#cloud/local/demo/story/goods';
import { labourOf, writeEarning } from '#cloud/local/demo/story/labour';
import { materialOf } from '#cloud/local/demo/story/materials';
import { collect, type Paid, usualMethod } from '#cloud/local/demo/story/money';
import { holderOf } from '#cloud/local/demo/story/people';
import { carryOut, changeVisit, giveVisit, type Visit } from '#cloud/local/demo/story/visits';

interface Service {
  aciklama: string;
  islemler: string[];
  labour: string;
  count?: number;
  minutes: number;
  /** Needed for it, from the vehicle. */
  parts?: [card: string, quantity: number][];
  ariza?: string;
  garantiAy?: number;
  checklist?: string;
}

const faults: { [trade: string]: Service[] } = {
  klima: [
    { ...fault('Klima soğutmuyor', 'Gaz dolumu'), labour: 'gaz', parts: [['r32', 0.8]] },
    { ...fault('Klima soğutmuyor, eski tip', 'Gaz dolumu'), labour: 'gaz', parts: [['r410', 0.9]] },
    { ...fault('Dış ünite çalışmıyor', 'Kapasitör değişimi'), parts: [['kapasitor', 1]] },
    { ...fault('İç üniteden ses geliyor', 'Fan motoru değişimi'), parts: [['fanmotor', 1]] },
    { ...fault('İç ünite su akıtıyor', 'Drenaj temizliği') },
    { ...fault('Klima açılıp kapanıyor', 'Sensör değişimi'), parts: [['ntc', 1]] },
  ],
  kombi: [
    { ...fault('Kombi sıcak su vermiyor', 'Üç yollu vana değişimi'), parts: [['ucyollu', 1]] },
    { ...fault('Kombi ateşlemiyor', 'Ateşleme elektrodu değişimi'), parts: [['elektrot', 1]] },
    { ...fault('Kombinin basıncı düşüyor', 'Genleşme tankı değişimi'), parts: [['genlesme', 1]] },
    { ...fault('Petekler ısınmıyor', 'Tesisat havası alındı') },
    { ...fault('Kombi F28 hatası veriyor', 'Sensör değişimi'), parts: [['ntc', 1]] },
  ],
};

function fault(ariza: string, work: string): Service {
  return { aciklama: ariza, ariza, islemler: ['Arıza', work], labour: 'ariza', minutes: 75, garantiAy: 6 };
}

export function maintenance(firm: Firm, { devices }: Customer, device: CustomerDeviceRecord): Service {
  if (device.meslekId === 'kombi') {
    return firm.chance.happens(0.15)
      ? {
          aciklama: 'Petek temizliği',
          islemler: ['Petek temizliği'],
          labour: 'petek',
          count: firm.chance.whole(5, 8),
          minutes: 180,
          parts: [['inhibitor', 1]],
        }
      : {
          aciklama: 'Kombi yıllık bakımı',
          islemler: ['Yıllık bakım'],
          labour: 'kombiBakim',
          minutes: 60,
          checklist: 'kombiBakimi',
        };
  }
  const count = devices.filter((one) => one.meslekId === 'klima').length;
  return {
    aciklama: count > 1 ? `${count} klimanın bakımı` : 'Klima bakımı',
    islemler: ['Bakım'],
    labour: 'klimaBakim',
    count,
    minutes: Math.min(30 + 30 * count, 240),
    ...(firm.chance.happens(0.3) && { parts: [['filtre', 1]] }),
    checklist: 'klimaBakimi',
  };
}

export const faultOf = (firm: Firm, device: CustomerDeviceRecord): Service =>
  firm.chance.one(faults[device.meslekId]!);

/** A call, a visit, a form, a payment. `free` is covered by a contract. */
export function serve(
  firm: Firm,
  customer: Customer,
  device: CustomerDeviceRecord,
  service: Service,
  {
    id,
    from,
    free = false,
    afterwards,
  }: { id?: string; from?: Date; free?: boolean; afterwards?: () => void } = {},
): Visit {
  const { chance } = firm;
  const isUrgent = service.ariza !== undefined && chance.happens(0.35);
  const slot = firm.agenda.take(
    from ?? (isUrgent ? firm.now : addDays(firm.now, service.ariza ? 1 : chance.whole(2, 12))),
    service.minutes,
  );
  const visit = giveVisit(
    firm,
    customer,
    {
      ...(id && { id }),
      aciklama: service.aciklama,
      oncelik: isUrgent ? 'acil' : service.ariza ? 'normal' : 'planli',
      ...(isUrgent && { sozZamani: new Date(slot.zaman.getTime() + 60 * 60_000) }),
      cihazId: device.id,
      cihazBaslik: deviceWithPlace(device),
      kontrolListesi: service.checklist ? checklists[service.checklist]! : null,
    },
    slot,
    'ofis',
  );
  if (!service.ariza) {
    // Nobody is reminded of what has its day.
    for (const one of maintained(customer, device)) {
      one.bekletBitis = addDays(slot.zaman, 7);
      saveDevice(firm, one);
    }
  }
  // Only what he has with him that day can be put in.
  const parts: MaterialLine[] = [];
  firm.diary.at(new Date(slot.zaman.getTime() - 60_000), () => {
    const custody = firm.warehouse.custody(holderOf(slot.technician));
    const has = (card: string, quantity: number) =>
      custody.lines.some((line) => line.stokId === card && line.miktar >= quantity + 1);
    parts.push(
      ...(service.parts ?? [])
        .filter(([card, quantity]) => has(card, quantity))
        .map(([card, quantity]) => materialOf(card, quantity)),
    );
  });
  carryOut(
    firm,
    visit,
    {
      parts,
      signed: chance.happens(0.8),
      afterwards() {
        writeJob(firm, visit, device, service, parts, free);
        afterwards?.();
      },
    },
    // What the contract promises is given another day.
    () => free && serve(firm, customer, device, service, { free, ...(afterwards && { afterwards }) }),
  );
  return visit;
}

/** What one visit looks after: all devices of a kind, and by contract everything there is. */
const maintained = ({ devices, hasContract }: Customer, { meslekId }: CustomerDeviceRecord) =>
  devices.filter((one) => hasContract || one.meslekId === meslekId);

/** The office makes the service form and takes the money. */
function writeJob(
  firm: Firm,
  visit: Visit,
  device: CustomerDeviceRecord,
  service: Service,
  parts: readonly MaterialLine[],
  free: boolean,
): void {
  const { customer } = visit;
  const { labour, count = 1, islemler, ariza = '', garantiAy = 0 } = service;
  const malzemeler = parts.map(
    ({ stokId, ad, miktar, birim }): LineItem => ({
      stokId,
      ad,
      miktar,
      birim,
      birimFiyat: free ? 0 : firm.priced(good(stokId!).satis),
      birimMaliyet: 0,
    }),
  );
  const formNo = firm.nextNumber('form');
  const record = {
    ...job.read(firm.newId(), {}, visit.zaman),
    musteriId: customer.id,
    cihazId: device.id,
    cihazBaslik: deviceLine(device),
    islemler,
    ariza,
    iscilik: free ? 0 : labourOf(firm, labour).birimFiyat * count,
    malzemeler,
    garantiAy,
    formNo,
    randevuId: visit.id,
    yapan: visit.atananAd,
  };
  const total = record.iscilik + jobMaterialsTotal(record);
  const { malzemeMaliyeti, ...stored } = jobToMap(record);
  firm.write(`isler/${record.id}`, { ...stored, odenen: 0, kalan: total });
  changeVisit(firm, visit, { isId: record.id, formNo });
  writeEarning(firm, visit, labour, count);
  if (malzemeler.length > 0) {
    firm.write(`isMaliyetleri/${record.id}`, {
      isId: record.id,
      tarih: record.tarih,
      teklifId: '',
      musteriAd: customer.ad,
      ustaAd: visit.atananAd,
      ...costDocument(firm, malzemeler),
    });
  }
  if (!ariza) {
    for (const one of maintained(customer, device)) {
      one.sonBakim = visit.zaman;
      one.bekletBitis = null;
      saveDevice(firm, one);
    }
  }
  if (garantiAy > 0) {
    // A check-up is offered before the warranty ends.
    const end = addMonths(record.tarih, garantiAy);
    firm.diary.at(firm.workdayOf(addDays(end, -9)), () =>
      firm.change(`isler/${record.id}`, { garantiHatirlatildi: true }),
    );
  }
  touchCustomer(firm, customer, visit.zaman);
  payForJob(firm, { id: record.id, kind: 'isler', customer, total, odenen: 0 });
}

export function payForJob(firm: Firm, owed: Paid): void {
  if (owed.total < 1) return;
  const { chance, diary } = firm;
  const pay = (share = 1) => {
    const amount = Math.round((owed.total - owed.odenen) * share);
    collect(firm, owed, { amount, method: usualMethod(firm, amount), taker: 'ofis' });
  };
  const promise = (days: number) => {
    firm.change(`isler/${owed.id}`, { odemeGunu: addDays(firm.now, days) });
    // Most keep their word, more or less.
    diary.at(addDays(firm.now, days + chance.one([0, 0, 0, 2, 9])), () =>
      firm.diary.at(firm.workday(0, 11), pay),
    );
  };
  const way = owed.customer.isletme
    ? chance.oneOf({ now: 3, later: 6, half: 1, never: 0.1 })
    : chance.oneOf({ now: 16, later: 1, half: 1.5, never: 0.15 });
  if (way === 'now') pay();
  if (way === 'half') pay(0.5);
  if (way === 'half' || way === 'later') promise(chance.whole(5, 30));
}
