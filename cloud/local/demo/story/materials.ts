import { type MaterialLine, newMaterialLine } from '#/model/materialLine';
import {
  type MaterialRequestRecord,
  materialRequestToMap,
  newMaterialRequest,
} from '#/model/materialRequest';
import {
  deliveryConfirmedFields,
  handOverFields,
  preparedFields,
  saleHandOverFields,
  usedOnJobFields,
} from '#/model/materialRequestSteps';
import { computeRestockLines } from '#/model/restock';
import { vehicleLevels } from '#/model/vehicleLevels';
import type { Firm } from '#cloud/local/demo/story/Firm';
import { good } from '#cloud/local/demo/story/goods';
import { holderOf, nameOf, type Technician, type Uid } from '#cloud/local/demo/story/people';
import { levelsOf } from '#cloud/local/demo/story/vehicles';

export const materialOf = (card: string, miktar: number): MaterialLine => {
  const { ad, birim } = good(card);
  return newMaterialLine({ ad, miktar, birim, stokId: card });
};

export const actor = (uid: Uid) => ({ uid, name: nameOf(uid) });

export function sendRequest(firm: Firm, given: Partial<MaterialRequestRecord>): MaterialRequestRecord {
  const kalemler = given.kalemler ?? [];
  const id = given.id ?? firm.newId();
  const request = { ...newMaterialRequest({ adet: kalemler.length, ...given }, firm.now), id };
  firm.write(`malzemeTalepleri/${id}`, materialRequestToMap(request));
  return request;
}

export const changeRequest = (firm: Firm, { id }: { id: string }, fields: { [key: string]: unknown }) =>
  firm.change(`malzemeTalepleri/${id}`, fields);

/** Until the technician has it, the depot keeps the list's material for him. */
export function reserveForList(firm: Firm, request: MaterialRequestRecord): void {
  const { id, kalemler, musteriAd, ustaAd, isAdi, neden, zaman, randevuId } = request;
  firm.warehouse.reserve(id, kalemler);
  firm.write(`rezervasyonlar/${id}`, {
    kalemler: Object.fromEntries(kalemler.map((line) => [line.stokId, line.miktar])),
    stokIdler: kalemler.map((line) => line.stokId),
    musteriAd,
    ustaAd,
    neden: neden || isAdi,
    randevuId,
    zaman,
  });
}

export function releaseList(firm: Firm, { id }: MaterialRequestRecord): void {
  firm.warehouse.release(id);
  firm.books.delete(`rezervasyonlar/${id}`);
}

export const prepareList = (firm: Firm, request: MaterialRequestRecord) =>
  changeRequest(firm, request, preparedFields(request, firm.now));

export const handOverList = (firm: Firm, request: MaterialRequestRecord) => {
  changeRequest(firm, request, handOverFields(actor('depo'), firm.now));
  const what = request.kalemler.map((line) => line.ad).slice(0, 3);
  firm.note({ olay: 'malzeme.teslim', yazi: `Malzeme teslim edildi: ${what.join(', ')}`, by: 'depo' });
};

/** The technician has counted: now it lies in his vehicle. */
export function confirmList(firm: Firm, request: MaterialRequestRecord): void {
  const technician = request.ustaUid as Technician;
  const tasiyici = holderOf(technician);
  changeRequest(firm, request, {
    ...deliveryConfirmedFields(firm.now),
    tasiyici,
    zimmeteYazildi: true,
    stokUyari: '',
  });
  releaseList(firm, request);
  firm.warehouse.transfer('zimmet', tasiyici, request.kalemler, {
    by: 'depo',
    source: request.id,
    visitId: request.randevuId,
  });
}

/** Of a delivered list; what wasn't used stays in the vehicle. */
export function useFromList(firm: Firm, request: MaterialRequestRecord, used: readonly MaterialLine[]): void {
  changeRequest(firm, request, usedOnJobFields(used, firm.now));
  takeFromVehicle(firm, request.ustaUid as Technician, used, request.randevuId);
}

/** Parts that a technician always has with him. */
export function useFromVehicle(
  firm: Firm,
  visit: { id: string; musteriAd: string },
  technician: Technician,
  used: readonly MaterialLine[],
): void {
  if (used.length === 0) return;
  sendRequest(firm, {
    id: `kullanim_${visit.id}_${technician}`,
    tur: 'kullanim',
    ad: 'Araçtan kullanım',
    durum: 'teslim',
    kalemler: [...used],
    randevuId: visit.id,
    musteriAd: visit.musteriAd,
    ustaUid: technician,
    ustaAd: nameOf(technician),
    tasiyici: holderOf(technician),
  });
  takeFromVehicle(firm, technician, used, visit.id);
}

function takeFromVehicle(
  firm: Firm,
  technician: Technician,
  used: readonly MaterialLine[],
  visitId: string,
): void {
  for (const { stokId, miktar } of used) {
    const booking = { card: stokId!, quantity: -miktar, holder: holderOf(technician) };
    firm.warehouse.book({ ...booking, kind: 'sarf', by: technician, source: visitId, visitId });
  }
}

/** Goods that a customer takes with him. */
export function deliverSale(firm: Firm, saleId: string, customerName: string, lines: MaterialLine[]): void {
  const request = sendRequest(firm, {
    tur: 'satis',
    ad: `Müşteriye teslim · ${customerName}`,
    kalemler: lines,
    teklifId: saleId,
    musteriAd: customerName,
    gonderenAd: nameOf('satis'),
  });
  firm.diary.at(firm.after(12), () => {
    changeRequest(firm, request, saleHandOverFields(actor('depo'), firm.now));
    for (const { stokId, miktar } of lines)
      firm.warehouse.book({
        card: stokId!,
        quantity: -miktar,
        kind: 'satis',
        by: 'depo',
        source: request.id,
      });
    firm.change(`teklifler/${saleId}`, { teslim: 'tamam', teslimTarihi: firm.now });
  });
}

/** On Monday morning each vehicle is filled up to what it should carry. */
export function restockVehicle(firm: Firm, technician: Technician): void {
  const tasiyici = holderOf(technician);
  const levels = vehicleLevels.read(tasiyici, { kalemler: levelsOf() }, firm.now);
  const kalemler = computeRestockLines(firm.warehouse.custody(tasiyici), levels, new Map())
    .map((line) => ({
      ...line,
      miktar: Math.min(line.miktar, Math.floor(firm.warehouse.free(line.stokId!))),
    }))
    .filter((line) => line.miktar > 0);
  if (kalemler.length === 0) return;
  const request = sendRequest(firm, {
    tur: 'liste',
    ad: 'Araç yenileme',
    neden: 'Araç yenileme',
    kalemler,
    ustaUid: technician,
    ustaAd: nameOf(technician),
    gonderenAd: nameOf('depo'),
    tasiyici,
  });
  reserveForList(firm, request);
  firm.diary.at(firm.after(15), () => prepareList(firm, request));
  firm.diary.at(firm.after(30), () => handOverList(firm, request));
  firm.diary.at(firm.after(35), () => confirmList(firm, request));
}
