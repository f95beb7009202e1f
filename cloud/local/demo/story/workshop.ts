import { type WorkshopIntake, workshopIntake } from '#/model/workshopIntake';
import type { Customer } from '#cloud/local/demo/story/customers';
import type { Firm } from '#cloud/local/demo/story/Firm';
import { nameOf } from '#cloud/local/demo/story/people';
import { scribble } from '#cloud/local/demo/story/scribble';

const complaints = [
  'Ana kart arızalı',
  'Fan motoru sıkışıyor',
  'Kumandaya yanıt vermiyor',
  'Ekranı yanmıyor',
];

/** A part or device that has to be mended on the bench. */
export function takeIn(firm: Firm, customer: Customer): void {
  const { chance, diary } = firm;
  const [device] = customer.devices;
  if (!device) return;
  const intake: WorkshopIntake = {
    ...workshopIntake.read(firm.newId(), {}, firm.now),
    no: firm.nextNumber('teslim'),
    musteriId: customer.id,
    musteriAd: customer.ad,
    musteriTel: customer.tel,
    cihazId: device.id,
    tur: device.tur,
    marka: device.marka,
    model: device.model,
    seriNo: device.seriNo,
    sikayet: chance.one(complaints),
    aksesuar: chance.one(['', 'Kumanda', 'Kutu ve kumanda']),
    teslimEden: customer.ad,
    teslimAlan: nameOf('depo'),
  };
  const path = `atolyeKayitlari/${intake.id}`;
  firm.write(path, workshopIntake.whole(intake));
  diary.at(firm.workday(chance.whole(2, 9), 16), () => {
    firm.change(path, { durum: 'hazir', hazirTarihi: firm.now });
    diary.at(firm.workday(chance.whole(1, 6), 11), () => {
      const signed = { iadeImza: scribble, iadeAlan: customer.ad, iadeEden: nameOf('depo') };
      firm.change(path, { durum: 'iade', iadeTarihi: firm.now, ...signed });
    });
  });
}
