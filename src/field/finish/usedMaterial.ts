import type { FinishForm, VehicleUse } from '#/field/finish/finishForm';
import { clamp } from '#/kit/text/clamp';
import { parseMoneyText } from '#/kit/text/money';
import { formatDecimalTr, formatQuantityAndUnit, sumOf } from '#/kit/text/numbers';
import type { TakenGoods } from '#/model/appointment';
import { keptDeliveries } from '#/model/keptDeliveries';
import { isSameMaterialLine, leastQuantity, type MaterialLine, quantityOf } from '#/model/materialLine';
import { type MaterialRequestRecord, materialRequestLines } from '#/model/materialRequest';
import {
  awaitsTechnicianConfirmation,
  deliveredMaterialRequests,
  isCorrectionRequested,
  isOpenReturn,
  isSupply,
  materialRequestConcerns,
} from '#/model/materialRequestState';
import type { StockCustodyRecord } from '#/model/stockCustody';

export interface CheckedQuantity {
  /** What counts; null while nothing readable is typed. */
  value: number | null;
  error?: string;
  /** More than there was: the most counts, and the technician is told. */
  note?: string;
}

interface QuantityRule {
  maximum: number;
  unit: string;
  emptyText: string;
  mayBeEmpty?: boolean;
}

export function validateUsedQuantity(typed: string, rule: QuantityRule): CheckedQuantity {
  if (typed.trim() === '') return { value: null, ...(!rule.mayBeEmpty && { error: rule.emptyText }) };
  const quantity = parseMoneyText(typed);
  if (quantity === null || quantity < 0) return { value: null, error: 'Miktarı sayıyla yaz.' };
  if (quantity <= rule.maximum + 1e-9) return { value: quantity };
  // Gas is weighed in grams; as many kilos would empty his cylinder in the books.
  const isInGrams = rule.unit === 'kg' && quantity >= 50 && quantity / 1000 <= rule.maximum + 1e-9;
  if (isInGrams) return { value: null, error: 'Kilo yaz: 350 gr ise 0,35.' };
  const most = formatQuantityAndUnit(rule.maximum, rule.unit);
  return { value: rule.maximum, note: `En çok ${most}; o kadar sayılır.` };
}

/** A line that the depot has handed out for this job. */
interface HandedOut {
  requestId: string;
  index: number;
  line: MaterialLine;
  /**
   * The colleague who has got it, or "" when it was handed out before the job had a technician. Nobody knows whether it
   * was passed on. Undefined for what he was handed himself.
   */
  takenBy?: string;
}

/** With what the technician says he used of it. */
export interface DeliveredLine extends HandedOut {
  /** What he used unless he says otherwise. */
  left: number;
  /** What stands in the field until he types. */
  untouched: string;
  typed: string;
  check: CheckedQuantity;
}

export interface VehicleLine extends VehicleUse {
  free: number;
  check: CheckedQuantity;
}

/** What there is to use on a job: delivered for it, and lying in the technician's vehicle. */
export interface JobMaterial {
  delivered: readonly MaterialRequestRecord[];
  /** What he has of each if all that is on its way back has left him. */
  kept: ReturnType<typeof keptDeliveries>;
  /** Deliveries that he hasn't counted yet. */
  unconfirmed: readonly MaterialRequestRecord[];
  /** What left his vehicle for the depot or another job, for whatever job it had come. */
  gone: readonly MaterialRequestRecord[];
  vehicle: StockCustodyRecord | null;
  /** What others were handed for it, with the team vehicle in which that lies. */
  taken: readonly (HandedOut & { tasiyici: string; isReplaced: boolean })[];
}

export function jobMaterial(
  requests: readonly MaterialRequestRecord[],
  appointmentId: string,
  vehicle: StockCustodyRecord | null,
  takenGoods: readonly TakenGoods[] = [],
): JobMaterial {
  const all = requests.filter((one) => one.randevuId === appointmentId);
  const ofJob = all.filter((one) => one.tur !== 'iade');
  const kept = keptDeliveries(all);
  const own = [...kept.values()].flat();
  const ofOthers = takenGoods.flatMap(({ kalemler }) => kalemler);
  // The job was cancelled and takes place after all: unless he was given the goods anew, they may never have left.
  const isGivenAnew = (back: MaterialRequestRecord) =>
    ofJob.some((one) => isSupply(one) && one.teslimTarih && one.teslimTarih > back.tarih);
  const usable = keptDeliveries(all.filter((one) => !isOpenReturn(one) || isGivenAnew(one)));
  return {
    delivered: deliveredMaterialRequests(ofJob)
      .map((one) => ({ ...one, kalemler: [...(usable.get(one.id) ?? [])] }))
      .filter(({ kalemler }) => kalemler.length > 0),
    kept,
    unconfirmed: ofJob.filter(awaitsTechnicianConfirmation),
    gone: requests.filter(
      (one) =>
        (one.tur === 'iade' && one.durum !== 'reddedildi') ||
        (one.tur === 'kullanim' && one.randevuId !== appointmentId),
    ),
    vehicle,
    taken: takenGoods.flatMap(({ talepId, ustaAd, tasiyici, kalemler }) =>
      kalemler.map((line, index) => ({
        requestId: talepId,
        index,
        line,
        takenBy: ustaAd,
        tasiyici,
        // Handed as much himself, he mostly leaves the colleague's where it is.
        isReplaced: quantityOf(line, own) > quantityOf(line, ofOthers) - leastQuantity,
      })),
    ),
  };
}

/** An empty field passes until the technician has said that he will write what he used. */
export function deliveredLines(
  material: JobMaterial,
  used: FinishForm['used'],
  mayBeEmpty: boolean,
): DeliveredLine[] {
  const lines: DeliveredLine[] = [];
  const add = (one: HandedOut, left: number, untouched: string) => {
    const typed = used[one.requestId]?.[one.index] ?? untouched;
    const check = validateUsedQuantity(typed, {
      maximum: one.line.miktar,
      unit: one.line.birim,
      emptyText: 'Kullandığın miktarı yaz; hiç kullanmadıysan 0 yaz.',
      mayBeEmpty,
    });
    lines.push({ ...one, left, untouched, typed, check });
  };
  for (const request of material.delivered) {
    for (const [index, line] of materialRequestLines(request).entries()) {
      const before = lines.filter((other) => isSameMaterialLine(other.line, line));
      const inVehicle = quantityLeft(
        material,
        request,
        line,
        sumOf(before, (other) => other.left),
      );
      const left = Math.min(inVehicle, quantityOf(line, material.kept.get(request.id) ?? []));
      add({ requestId: request.id, index, line }, left, formatDecimalTr(left));
    }
  }
  for (const { requestId, index, line, takenBy, isReplaced } of material.taken) {
    add({ requestId, index, line, takenBy }, line.miktar, isReplaced ? '0' : '');
  }
  return lines;
}

/**
 * All of a delivery, unless some of such material left the vehicle since: then what it still has. Its book alone
 * wouldn't do, for on a phone without a connection it may be older than the delivery.
 */
function quantityLeft(
  { gone, vehicle }: JobMaterial,
  { zimmeteYazildi, tasiyici, ustaUid, teslimTarih, tarih }: MaterialRequestRecord,
  line: MaterialLine,
  alreadyCounted: number,
): number {
  const isSame = (other: MaterialLine) => isSameMaterialLine(line, other);
  const hasLeft = gone.some(
    (one) => one.tarih > (teslimTarih ?? tarih) && materialRequestLines(one).some(isSame),
  );
  if (!hasLeft || !zimmeteYazildi || vehicle?.id !== (tasiyici || ustaUid)) return line.miktar;
  const there = vehicle.lines.find(isSame)?.miktar ?? 0;
  return clamp(there - alreadyCounted, 0, line.miktar);
}

/**
 * Material of this job also lies in the vehicle, and is asked about as delivered. What the depot still has to agree
 * to isn't in the vehicle's book yet.
 */
function vehicleQuantityFreeForJob(
  line: MaterialLine,
  { delivered, taken }: JobMaterial,
  holderId: string,
  uid: string,
): number {
  const own = delivered
    .filter(
      (one) =>
        !isCorrectionRequested(one) &&
        (materialRequestConcerns(one, holderId, [uid]) || materialRequestConcerns(one, uid, [uid])),
    )
    .flatMap(materialRequestLines);
  const ofCrew = taken.filter(({ tasiyici }) => tasiyici === holderId).map((one) => one.line);
  const free = line.miktar - quantityOf(line, [...own, ...ofCrew]);
  return free > leastQuantity ? free : 0;
}

const freeQuantity = (material: JobMaterial, wanted: MaterialLine, uid: string) => {
  const { vehicle } = material;
  const line = vehicle?.lines.find((one) => isSameMaterialLine(one, wanted));
  return vehicle && line ? vehicleQuantityFreeForJob(line, material, vehicle.id, uid) : 0;
};

export const vehicleLines = (
  material: JobMaterial,
  uses: readonly VehicleUse[],
  uid: string,
): VehicleLine[] =>
  uses.map(({ line, typed }) => {
    const free = freeQuantity(material, line, uid);
    const rule = { maximum: free, unit: line.birim, emptyText: 'Miktarı yaz ya da satırı kaldır.' };
    return { line, typed, free, check: validateUsedQuantity(typed, rule) };
  });

/** What can still be added from the vehicle, with how much of it is free. */
export const vehicleChoices = (material: JobMaterial, uses: readonly VehicleUse[], uid: string) =>
  (material.vehicle?.lines ?? [])
    .map((line) => ({ line, free: freeQuantity(material, line, uid) }))
    .filter(({ line, free }) => free > 0 && !uses.some((use) => isSameMaterialLine(use.line, line)));

export const deliveredLinesLeftEmpty = (lines: readonly DeliveredLine[]) =>
  lines.filter(({ typed }) => typed.trim() === '');

/** A line that nothing is typed for was used up. */
export function withAllUsed(used: FinishForm['used'], lines: readonly DeliveredLine[]): FinishForm['used'] {
  const all = { ...used };
  for (const { requestId, index, left } of deliveredLinesLeftEmpty(lines)) {
    all[requestId] = { ...all[requestId], [index]: formatDecimalTr(left) };
  }
  return all;
}

export const isUseChanged = ({ typed, untouched }: DeliveredLine) => typed.trim() !== untouched;

/** Asked when fields were left empty. */
export function allUsedQuestion(empty: readonly DeliveredLine[]): string {
  const names = empty.map(({ line, takenBy }) => {
    const given = takenBy ? `${takenBy} aldı, ` : 'teslim ';
    return `${line.ad} (${given}${formatQuantityAndUnit(line.miktar, line.birim)})`;
  });
  const which = empty.length === 1 ? 'Bu malzemenin' : 'Bu malzemelerin';
  return `Kullanılan miktarı boş: ${names.join(', ')}. ${which} hepsi bu işte kullanıldı mı?`;
}
