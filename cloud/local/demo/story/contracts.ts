import { addDays, addMonths, atTime, daysBetween } from '#/kit/text/calendar';
import { formatDate } from '#/kit/text/dates';
import {
  type ContractRecord,
  contract,
  contractPeriodFeeKey,
  contractPeriodFeeNote,
  contractToMap,
} from '#/model/contract';
import { type JobRecord, job, jobToMap } from '#/model/job';
import { checklists } from '#cloud/local/demo/story/checklists';
import type { Customer } from '#cloud/local/demo/story/customers';
import type { Firm } from '#cloud/local/demo/story/Firm';
import { nameOf } from '#cloud/local/demo/story/people';
import { maintenance, payForJob, serve } from '#cloud/local/demo/story/service';

const changeContract = (firm: Firm, one: ContractRecord, fields: Partial<ContractRecord>) => {
  Object.assign(one, fields);
  firm.change(`sozlesmeler/${one.id}`, fields);
};

/** Companies have their devices looked after every few months, for a yearly fee. */
export function signContract(firm: Firm, customer: Customer): void {
  const { chance, now } = firm;
  const periyotAy = chance.one([3, 6, 6]);
  const one: ContractRecord = {
    ...contract.read(firm.newId(), {}, now),
    ad: 'Klima bakımı',
    musteriId: customer.id,
    musteriAd: customer.ad,
    musteriTel: customer.tel,
    adres: customer.adres,
    cihazIdler: customer.devices.map((device) => device.id),
    periyotAy,
    sonrakiZiyaret: atTime(addDays(now, chance.whole(10, 60)), 9),
    bitis: addMonths(now, 12),
    yenileme: chance.happens(0.8) ? 'otomatik' : 'elle',
    ucret: Math.round((firm.priced(2_400) * customer.devices.length * (12 / periyotAy)) / 500) * 500,
    indirimYuzde: 10,
    kontrolListesi: checklists.klimaBakimi!,
  };
  firm.write(`sozlesmeler/${one.id}`, { ...contractToMap(one), ziyaretSayisi: 0 });
  customer.hasContract = true;
  charge(firm, one, customer);
  endOrRenew(firm, one, customer);
  plan(firm, one, customer);
}

/** The year's fee, as a debt of its own. */
function charge(firm: Firm, one: ContractRecord, customer: Customer): void {
  const debt: JobRecord = {
    ...job.read(contractPeriodFeeKey(one, firm.now), {}, firm.now),
    musteriId: customer.id,
    not: contractPeriodFeeNote(one, firm.now),
    iscilik: one.ucret,
    yapan: nameOf('muhasebe'),
    cari: true,
  };
  const { malzemeMaliyeti, ...stored } = jobToMap(debt);
  firm.write(`isler/${debt.id}`, { ...stored, odenen: 0, kalan: one.ucret });
  payForJob(firm, { id: debt.id, kind: 'isler', customer, total: one.ucret, odenen: 0 });
}

/** As the server does, in the night after the last day. */
function endOrRenew(firm: Firm, one: ContractRecord, customer: Customer): void {
  firm.diary.at(atTime(addDays(one.bitis!, 1), 4), () => {
    if (one.yenileme === 'elle') {
      customer.hasContract = false;
      return changeContract(firm, one, { durum: 'bitti' });
    }
    changeContract(firm, one, { bitis: addMonths(one.bitis!, 12) });
    charge(firm, one, customer);
    endOrRenew(firm, one, customer);
  });
}

/** As the server does: the visit stands in the calendar a week ahead. */
function plan(firm: Firm, one: ContractRecord, customer: Customer): void {
  const next = one.sonrakiZiyaret!;
  firm.diary.at(atTime(addDays(next, -7), 4), () => {
    if (one.yenileme === 'elle' && daysBetween(next, one.bitis!) > 0) return;
    const [device] = customer.devices;
    const id = `soz_${one.id}_${formatDate(next, 'yMMdd')}`;
    const service = { ...maintenance(firm, customer, device!), aciklama: one.ad };
    serve(firm, customer, device!, service, {
      id,
      from: next,
      free: true,
      afterwards: () => changeContract(firm, one, { ziyaretSayisi: one.ziyaretSayisi + 1 }),
    });
    changeContract(firm, one, { sonrakiZiyaret: addMonths(next, one.periyotAy) });
    plan(firm, one, customer);
  });
}
