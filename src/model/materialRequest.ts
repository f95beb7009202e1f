import { formatQuantity } from '#/kit/text/numbers';
import { compareDates } from '#/kit/text/order';
import { type MaterialLine, materialLines, newMaterialLine, usedMaterial } from '#/model/materialLine';
import {
  date,
  dateOrNow,
  oneOf,
  type RecordOf,
  record,
  text,
  truth,
  truthUnlessDenied,
  wholeOr,
} from '#/model/record';
import type { Fields } from '#/model/writes';

export const materialRequestStates = [
  { key: 'bekliyor', label: 'Depoda bekliyor' },
  { key: 'hazir', label: 'Hazırlandı' },
  { key: 'teslim', label: 'Teslim edildi' },
  { key: 'iptal', label: 'İptal edildi' },
  { key: 'reddedildi', label: 'Depo onaylamadı' },
] as const;

/** All material that changes hands, from the depot's shelf to the customer's wall, is a request. */
export const materialRequest = record({
  ad: text,
  /** How many lines; of a technician's extra request, how many pieces. */
  adet: wholeOr(1),
  isAdi: text,
  /** The job of a list was cancelled after the list was sent. */
  randevuIptal: truth,
  /** The job was finished while the depot still had it. */
  randevuBitti: truth,
  /** Whose vehicle the material leaves or enters, when it isn't simply the technician's. */
  tasiyici: text,
  /**
   * "ek" asks for more during a job and is stored without a kind; a list for a job or vehicle, a return, goods
   * of an invoice, goods of a sale, material used, material moved into a team vehicle.
   */
  tur: oneOf(['liste', 'iade', 'kabul', 'satis', 'kullanim', 'aktarma', 'ek'], 'ek'),
  faturaId: text,
  faturaNo: text,
  tedarikciAd: text,
  teklifId: text,
  /** The technician's answer to a delivery; "" when he wasn't asked, which counts as confirmed. */
  ustaOnay: oneOf(['bekliyor', 'onaylandi', 'duzeltme'], ''),
  /** All lines, with the quantities that he says he received. */
  duzeltme: materialLines,
  duzeltmeNotu: text,
  depoNotu: text,
  redSebebi: text,
  /** A return was taken in with other quantities than sent. */
  duzeltildi: truth,
  stokUyari: text,
  kullanilan: usedMaterial,
  /** When the technician says that he used it, by his phone's clock. */
  kullanimTarihi: date,
  /** What the depot counted into stock when it took in a wholesaler's goods. */
  alinan: usedMaterial,
  /** Broken material doesn't go back on the shelf. */
  stokaGeri: truthUnlessDenied,
  zimmeteYazildi: truth,
  kalemler: materialLines,
  neden: text,
  randevuId: text,
  musteriAd: text,
  ustaUid: text,
  ustaAd: text,
  durum: oneOf(
    materialRequestStates.map((state) => state.key),
    'bekliyor',
  ),
  tarih: dateOrNow,
  zaman: date,
  gonderenAd: text,
  teslimTarih: date,
  teslimEdenAd: text,
});
export type MaterialRequestRecord = RecordOf<typeof materialRequest>;
type NewRequest = Omit<MaterialRequestRecord, 'id'>;

/** A request of which only the given keys say something. */
export const newMaterialRequest = (given: Partial<NewRequest>, now: Date): NewRequest => ({
  ...materialRequest.read('', {}, now),
  ...given,
});

/** For a new request: what isn't named here isn't stored. Later steps write their own few keys. */
export function materialRequestToMap(request: NewRequest): Fields {
  const { ad, adet, neden, randevuId, musteriAd, ustaUid, ustaAd, durum, tarih, tasiyici } = request;
  const common = { ad, adet, neden, randevuId, musteriAd, ustaUid, ustaAd, durum, tarih };
  return { ...common, ...(tasiyici && { tasiyici }), ...keysOfKind(request) };
}

function keysOfKind(request: NewRequest): Fields {
  const { tur, faturaId, faturaNo, tedarikciAd, teklifId, isAdi, zaman, stokaGeri } = request;
  const { gonderenAd, teslimEdenAd, teslimTarih } = request;
  const kalemler = materialLines.write(request.kalemler);
  switch (tur) {
    case 'liste':
      return {
        tur,
        kalemler,
        zaman,
        gonderenAd,
        ...(request.randevuIptal && { randevuIptal: true }),
        ...(isAdi && { isAdi }),
      };
    case 'iade':
      return { tur, kalemler, stokaGeri };
    case 'kabul':
      return { tur, kalemler, faturaId, faturaNo, tedarikciAd, gonderenAd };
    case 'satis':
      return { tur, kalemler, teklifId, gonderenAd };
    case 'kullanim':
      return { tur, kalemler, ...(teklifId && { teklifId }) };
    case 'aktarma':
      return { tur, kalemler, gonderenAd, teslimEdenAd, teslimTarih };
    case 'ek':
      return request.kalemler.length > 0 ? { kalemler } : {};
  }
}

/** An extra request without a line is one line by its title. */
export function materialRequestLines({ tur, ad, adet, kalemler }: MaterialRequestRecord): MaterialLine[] {
  if (tur !== 'ek' || kalemler.length > 0) return kalemler;
  return [newMaterialLine({ ad, miktar: adet, birim: '', stokId: null })];
}

/** "Bakır boru × 2,5 metre", "Malzeme listesi × 4" */
export function materialRequestSummary({ tur, ad, adet, kalemler }: MaterialRequestRecord): string {
  const [only, ...others] = kalemler;
  return tur === 'ek' && only && others.length === 0
    ? `${only.ad} × ${formatQuantity(only.miktar)} ${only.birim}`.trim()
    : `${ad} × ${adet}`;
}

/** By the job's time, or else by the hour of the request. */
export const compareRequestsBySchedule = (a: MaterialRequestRecord, b: MaterialRequestRecord) =>
  compareDates(a.zaman ?? a.tarih, b.zaman ?? b.tarih);
