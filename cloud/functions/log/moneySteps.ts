import { formatLira } from '#/kit/text/money';
import { type CashMovementRecord, wholesalerPaymentCategory } from '#/model/cashMovement';
import type { CollectionRecord } from '#/model/collection';
import type { StaffMovementRecord } from '#/model/staffMovement';
import type { SupplierRecord } from '#/model/supplier';
import type { SupplierMovement } from '#/model/supplierMovement';
import { type Change, turnedInto } from '#cloud/functions/change';
import { type Step, withReason } from '#cloud/functions/log/step';

type Cancellable = CollectionRecord | CashMovementRecord | SupplierMovement | StaffMovementRecord;

/** A record of money is written once, and perhaps cancelled. Nothing else happens to it. */
function writtenOrCancelled({ before, after }: Change<Cancellable>, written: string) {
  if (!before) return { olay: 'yazildi', yazi: written };
  if (!after.iptal || before.iptal) return undefined;
  return { olay: 'iptal', yazi: withReason(`${written} · iptal edildi`, after.iptal.sebep) };
}

export function collectionSteps(change: Change<CollectionRecord>): Step[] {
  const { tutar, yontem, musteriId, musteriAd } = change.after;
  const step = writtenOrCancelled(change, `${formatLira(tutar)} ödeme alındı · ${yontem}`);
  return step ? [{ ...step, olay: `odeme.${step.olay}`, musteriId, musteriAd }] : [];
}

/** What was typed into the desk. Money that comes from another record is told with that one. */
export function cashSteps(change: Change<CashMovementRecord>): Step[] {
  const { gider, tutar, kategori, aciklama, kaynak } = change.after;
  const amount = formatLira(tutar);
  const isRefund = kaynak === 'iade' || kaynak === 'iadeSatis';
  if (isRefund) {
    const step = writtenOrCancelled(change, `${amount} müşteriye iade edildi · ${aciklama}`);
    return step ? [{ ...step, olay: `odeme.iade.${step.olay}` }] : [];
  }
  if (kaynak === 'sayim') {
    const step = writtenOrCancelled(change, `Kasa sayımında ${amount} ${gider ? 'eksik' : 'fazla'} çıktı`);
    return step ? [{ ...step, olay: change.before ? 'kasa.iptal' : 'kasa.sayim' }] : [];
  }
  const toldElsewhere = (kaynak !== '' && kaynak !== 'tekrar') || kategori === wholesalerPaymentCategory;
  if (toldElsewhere) return [];
  const step = writtenOrCancelled(
    change,
    `${aciklama || kategori} ${amount} ${gider ? 'gider' : 'gelir'} yazıldı`,
  );
  return step ? [{ ...step, olay: `kasa.${step.olay}` }] : [];
}

const staffTexts: { [kind: string]: string } = {
  maas: 'maaş',
  satisPrimi: 'satış primi',
  prim: 'prim',
  acilis: 'açılış bakiyesi',
  avans: 'avans',
  odeme: 'ödeme',
  mahsup: 'mahsup',
};

export function staffSteps(change: Change<StaffMovementRecord>): Step[] {
  const { kisiAd, tutar, tur } = change.after;
  const step = writtenOrCancelled(change, `${kisiAd}: ${formatLira(tutar)} ${staffTexts[tur] ?? 'kayıt'}`);
  return step ? [{ ...step, olay: `personel.${step.olay}` }] : [];
}

export function supplierSteps(change: Change<SupplierRecord>): Step[] {
  const { ad, vkn } = change.after;
  if (!change.before) return [{ olay: 'toptanci.yeni', yazi: `${ad} toptancı olarak eklendi` }];
  if (!turnedInto(change, 'vkn')) return [];
  return [{ olay: 'toptanci.vkn', yazi: `${ad}: vergi numarası ${change.before.vkn || 'yok'} → ${vkn}` }];
}

export function supplierPaymentSteps(change: Change<SupplierMovement>, supplierName: string): Step[] {
  const { tur, tutar } = change.after;
  if (tur !== 'odeme') return [];
  const step = writtenOrCancelled(change, `${supplierName}: ${formatLira(tutar)} ödendi`);
  return step ? [{ ...step, olay: `toptanci.odeme.${step.olay}` }] : [];
}
