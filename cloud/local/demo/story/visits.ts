import { addDays, atTime } from '#/kit/text/calendar';
import { formatDate } from '#/kit/text/dates';
import { type AppointmentRecord, appointment, appointmentToMap } from '#/model/appointment';
import {
  appointmentCancelFields,
  appointmentStateFields,
  controlDecisionFields,
  missingItemClosedFields,
} from '#/model/appointmentSteps';
import { type Checklist, checklistAnswer } from '#/model/checklist';
import type { MaterialLine } from '#/model/materialLine';
import { materialLines } from '#/model/materialLine';
import type { MaterialRequestRecord } from '#/model/materialRequest';
import type { MissingItem } from '#/model/missingItem';
import { listOf } from '#/model/record';
import type { Slot } from '#cloud/local/demo/story/Agenda';
import { costDocument } from '#cloud/local/demo/story/costs';
import { type Customer, touchCustomer } from '#cloud/local/demo/story/customers';
import type { Firm } from '#cloud/local/demo/story/Firm';
import {
  changeRequest,
  confirmList,
  handOverList,
  prepareList,
  releaseList,
  reserveForList,
  sendRequest,
  useFromList,
  useFromVehicle,
} from '#cloud/local/demo/story/materials';
import { nameOf, type Technician, type Uid } from '#cloud/local/demo/story/people';
import { scribble } from '#cloud/local/demo/story/scribble';

export interface Visit extends AppointmentRecord {
  customer: Customer;
  technician: Technician;
  list: MaterialRequestRecord | null;
}

export const changeVisit = (firm: Firm, { id }: { id: string }, fields: { [key: string]: unknown }) =>
  firm.change(`randevular/${id}`, fields);

type Plan = Partial<AppointmentRecord> & { aciklama: string };

/** An appointment in the calendar; its material is asked for at once. */
export function giveVisit(
  firm: Firm,
  customer: Customer,
  plan: Plan,
  { zaman, sure, technician }: Slot,
  by: Uid,
): Visit {
  const visit: Visit = {
    ...appointment.read(plan.id ?? firm.newId(), {}, firm.now),
    musteriId: customer.id,
    musteriAd: customer.ad,
    satisciUid: customer.satisciUid,
    musteriTel: customer.tel,
    musteriAdres: customer.adres,
    musteriIsletme: customer.isletme,
    zaman,
    sure,
    atananUid: technician,
    atananAd: nameOf(technician),
    ...plan,
    customer,
    technician,
    list: null,
  };
  if (visit.malzemeListesi.length > 0) {
    visit.list = sendRequest(firm, {
      tur: 'liste',
      ad: 'Malzeme listesi',
      kalemler: visit.malzemeListesi,
      randevuId: visit.id,
      musteriAd: customer.ad,
      ustaUid: technician,
      ustaAd: nameOf(technician),
      isAdi: visit.aciklama,
      zaman,
      gonderenAd: nameOf(by),
    });
    visit.malzemeTalepId = visit.list.id;
    reserveForList(firm, visit.list);
  }
  firm.write(`randevular/${visit.id}`, appointmentToMap(visit));
  touchCustomer(firm, customer);
  const day = formatDate(zaman, 'd MMMM HH:mm');
  firm.note({ olay: 'is.yeni', yazi: `İş ${nameOf(technician)} ustaya verildi · ${day}`, by, customer });
  return visit;
}

interface Work {
  /** From the vehicle; a prepared list is used up by itself. */
  parts?: MaterialLine[];
  signed?: boolean;
  /** Once the final check has found nothing missing. */
  afterwards: () => void;
}

/** From the depot's shelf to the final check. Some visits are called off the day before. */
export function carryOut(firm: Firm, visit: Visit, work: Work, calledOff?: () => void): void {
  const { diary, chance } = firm;
  const { zaman, sure, list } = visit;
  const dayBefore = atTime(addDays(zaman, -1), 15);
  if (calledOff && dayBefore > firm.now && chance.happens(0.05)) {
    diary.at(dayBefore, () => {
      callOff(firm, visit);
      calledOff();
    });
    return;
  }
  if (list) {
    diary.at(atTime(addDays(zaman, -1), 16, 30), () => prepareList(firm, list));
    diary.at(atTime(zaman, 8, 20), () => handOverList(firm, list));
    diary.at(atTime(zaman, 8, 35), () => confirmList(firm, list));
  }
  const late = chance.whole(-5, 12);
  const end = zaman.getTime() + (sure + late) * 60_000;
  diary.at(new Date(zaman.getTime() - 20 * 60_000), () =>
    changeVisit(firm, visit, appointmentStateFields('yolda', firm.now)),
  );
  diary.at(new Date(zaman.getTime() + late * 30_000), () =>
    changeVisit(firm, visit, appointmentStateFields('basladi', firm.now)),
  );
  diary.at(new Date(end), () => {
    const kapanis = firm.now;
    finish(firm, visit, work);
    diary.at(firm.workday(1, 9, 20 + chance.whole(0, 30)), () =>
      check(firm, visit, () => {
        // The office closes it as of the hour that the technician was done.
        changeVisit(firm, visit, { kapanis });
        work.afterwards();
      }),
    );
  });
}

function callOff(firm: Firm, visit: Visit): void {
  const reason = firm.chance.one(['Müşteri evde olmayacak', 'Müşteri vazgeçti']);
  changeVisit(firm, visit, appointmentCancelFields(reason, nameOf('ofis')));
  if (visit.list) {
    changeRequest(firm, visit.list, { randevuIptal: true });
    releaseList(firm, visit.list);
  }
  firm.note({ olay: 'is.iptal', yazi: `İş iptal edildi: ${reason}`, by: 'ofis', customer: visit.customer });
}

function finish(firm: Firm, visit: Visit, { parts = [], signed }: Work): void {
  const { list, technician, customer, zaman } = visit;
  const used = [
    ...(list?.kalemler ?? []).map((line) => ({ ...line, kaynak: 'depo' as const })),
    ...parts.map((line) => ({ ...line, kaynak: 'arac' as const })),
  ];
  changeVisit(firm, visit, {
    durum: 'tamam',
    kontrol: 'bekliyor',
    kullanilan: materialLines.write(used),
    ...(visit.kontrolListesi && { kontrolSonuclari: answers(firm, visit.kontrolListesi) }),
    ...(signed && { musteriImza: scribble, musteriImzaAd: customer.ad, musteriImzaTarihi: firm.now }),
  });
  if (list) useFromList(firm, list, list.kalemler);
  useFromVehicle(firm, visit, technician, parts);
  if (visit.teklifId) {
    firm.write(`isMaliyetleri/${visit.teklifId}`, {
      isId: '',
      tarih: visit.zaman,
      teklifId: visit.teklifId,
      musteriAd: visit.musteriAd,
      ustaAd: visit.atananAd,
      ...costDocument(firm, used),
    });
  }
  touchCustomer(firm, customer, visit.tur === 'is' ? zaman : undefined);
  firm.note({ olay: 'is.bitti', yazi: `İş bitti: ${visit.aciklama}`, by: technician, customer });
}

function answers(firm: Firm, { maddeler }: Checklist) {
  const answered = maddeler.map((item) => {
    // The water of a heating stands at 1 to 2 bar.
    const measured = item.baslik === 'Tesisat basıncı' ? firm.chance.whole(1, 2) : firm.chance.whole(6, 12);
    return { ...item, deger: { onay: 'evet', olcum: String(measured), not: '' }[item.tur] };
  });
  return listOf(checklistAnswer).write(answered);
}

const faults = [
  'Drenaj hortumu kelepçelenecek',
  'Kablo kanalının kapağı eksik',
  'Müşteriye kumanda anlatılmadı',
  'Dış ünite konsolunda iki vida eksik',
];

/** The engineer looks at the photos the next morning. One in fifteen has to go back. */
function check(firm: Firm, visit: Visit, afterwards: () => void): void {
  const decide = (known: MissingItem[], missing: string[]) => {
    const fields = controlDecisionFields({ known, missing, by: nameOf('muhendis') }, firm.now);
    changeVisit(firm, visit, fields);
    return fields.eksikler as MissingItem[];
  };
  if (!firm.chance.happens(0.07)) {
    decide([], []);
    afterwards();
    return;
  }
  const found = decide([], [firm.chance.one(faults)]);
  firm.diary.at(firm.workday(1, 17), () => {
    const closed = missingItemClosedFields(found, found[0]!.id, '', firm.now);
    changeVisit(firm, visit, closed);
    firm.diary.at(firm.workday(1, 9, 40), () => {
      decide(closed.eksikler as MissingItem[], []);
      afterwards();
    });
  });
}
