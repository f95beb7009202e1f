import { clamp } from '#/kit/text/clamp';
import {
  date,
  decimal,
  Field,
  isMap,
  listOf,
  mapOf,
  oneOf,
  part,
  type RecordOf,
  record,
  text,
  texts,
  truth,
  truthUnlessDenied,
  whole,
  within,
} from '#/model/record';
import type { Fields } from '#/model/writes';

const mostMoney = 2 ** 31;
/** No field here falls back on the moment of reading. */
const never = new Date(0);

const wholeUpTo = (most: number, missing: number) =>
  new Field((stored) =>
    typeof stored === 'number' ? clamp(whole.read(stored, never, {}), 0, most) : missing,
  );
/** A limit that makes no sense (below the least) counts as never set. */
const limitFrom = (least: number, missing: number) =>
  new Field((stored) => {
    const limit = typeof stored === 'number' ? whole.read(stored, never, {}) : missing;
    return limit < least ? missing : limit;
  });
const trimmed = new Field((stored) => (typeof stored === 'string' ? stored.trim() : ''));
const firstOf = <T>(most: number, list: Field<T[]>) =>
  new Field<T[]>((stored, now, document) => list.read(stored, now, document).slice(0, most), list.write);

/** What colleagues know of a member; `durdu` as in his own document, which only the owner reads. */
const teamMember = part({ ad: text, tarih: date, departmanlar: texts, randevuVerir: truth, durdu: truth });
export type TeamMemberEntry = ReturnType<typeof teamMember.read>;

/** How sales commission is worked out: on everything sold, or on what exceeds a target. */
const commissionRule = part({
  tur: oneOf(['toplam', 'hedefUstu'], 'toplam'),
  oran: within(0, 200, decimal),
  hedef: wholeUpTo(mostMoney, 0),
});
export type CommissionRule = ReturnType<typeof commissionRule.read>;

const payRate = part({ ad: text, tutar: whole });
const servicePrice = part({
  ad: text,
  birim: new Field((stored) => text.read(stored, never, {}) || 'iş'),
  fiyat: whole,
});
const documentSummary = part({ id: text, ad: text, tur: text, no: text, bitis: date, pdf: truth });
export type ServicePriceEntry = ReturnType<typeof servicePrice.read>;

/** Settings that not everybody in the team may see, by group: who sees one, and where it lies, `hiddenSettings.ts` tells. */
export const settingGroups = {
  sahip: {
    ciroHedefi: wholeUpTo(mostMoney, 0),
    cikisEsigi: limitFrom(0, 10_000),
    sayimEsigi: limitFrom(1, 1_000),
    marjUyari: wholeUpTo(90, 15),
  },
  muhasebe: {
    primKurali: commissionRule,
    /** Of older accounts, until they save a labour list. */
    hakedisTarifesi: listOf(payRate),
  },
  teklif: {
    onayEsigi: wholeUpTo(mostMoney, 0),
    mudurIndirimSiniri: wholeUpTo(100, 10),
    iban: text,
  },
  satinAlma: {
    satinAlmaEsigi: limitFrom(1, 5_000),
  },
};
const { sahip, muhasebe, teklif, satinAlma } = settingGroups;
const settings = { ...sahip, ...muhasebe, ...teklif, ...satinAlma };
export const hiddenSettings = Object.keys(settings) as (keyof typeof settings)[];

/** One document a sign-in. The owner's is the business record too; on all others the business fields are empty. */
export const user = record({
  kullaniciAdi: text,
  rol: new Field((stored) => (typeof stored === 'string' && stored) || 'usta'),
  isletmeUid: text,
  calisanAdi: text,
  telefon: text,
  departmanlar: texts,
  durdu: truth,
  sifreTalebi: date,
  olusturma: date,

  firmaAdi: text,
  firmaTel: text,
  firmaAdres: text,
  firmaEposta: trimmed,
  vergiNo: trimmed,
  vergiDairesi: trimmed,
  logo: new Field<string | null>((stored) => (typeof stored === 'string' && stored) || null),
  yetkiliAdi: text,
  yetkiliServisMarka: text,
  isletme: truth,
  meslekler: texts,
  ekip: mapOf(teamMember),
  fiyatKdv: oneOf(['dahil', 'haric', ''], ''),

  formBaslik: text,
  formSartlar: text,
  formTesekkur: text,
  sozlesmeMetni: text,
  formSartlarGoster: truthUnlessDenied,
  formYonetmelikGoster: truthUnlessDenied,
  sonFormNo: whole,
  sonTeklifNo: whole,

  hizmetFiyatlari: firstOf(40, listOf(servicePrice)),
  fiyatYururluk: date,
  fiyatListesiStok: truth,
  fiyatAnahtari: text,
  belgeOzeti: firstOf(30, listOf(documentSummary)),
  mudurAlisGorur: truth,
  /** Since when the firm's own server has no whole copy on another disk, and little room. Only the server writes them. */
  kopyasiz: date,
  diskDoluyor: date,
  gizliTasindi: truth,
  stokFiyatTasindi: truth,
  ...settings,
});
export type UserRecord = RecordOf<typeof user>;

/** Somebody, and the business that he works in: his own account when he works for himself. */
export interface Actor {
  person: UserRecord;
  business: UserRecord;
}

export const readUserProfile = (uid: string, document: Fields): UserRecord => user.read(uid, document, never);

/** Of a business that hasn't written its own yet, the name it signs in with. */
export const businessDisplayName = ({
  firmaAdi,
  kullaniciAdi,
}: Pick<UserRecord, 'firmaAdi' | 'kullaniciAdi'>) => firmaAdi || kullaniciAdi;

/** Who works alone needn't read his own business's name on all that he does. */
export const unlessOwnName = (name: string, business: UserRecord) =>
  !business.isletme && name.trim() === businessDisplayName(business).trim() ? '' : name.trim();

type VatChoice = UserRecord['fiyatKdv'];
/** What every paper with prices says about VAT. */
export const vatNotes: { [choice in VatChoice]: string } = {
  dahil: 'Fiyatlara KDV dahildir.',
  haric: 'Fiyatlara KDV dahil değildir; KDV ayrıca eklenir.',
  '': '',
};
/** An offer keeps the choice with which it was written; one that knows none goes by the present one. */
export const vatChoiceOf = (
  offer: { fiyatKdv: VatChoice | 'yok' },
  business: Pick<UserRecord, 'fiyatKdv'>,
): VatChoice => (offer.fiyatKdv === 'yok' ? '' : offer.fiyatKdv || business.fiyatKdv);
/** Of the stock's cards. Who has chosen nothing enters them as he is told to: with VAT when he works alone. */
export const salePricesHoldVat = ({ fiyatKdv, isletme }: Pick<UserRecord, 'fiyatKdv' | 'isletme'>) =>
  fiyatKdv ? fiyatKdv === 'dahil' : !isletme;

export const isEmployeeUser = (person: UserRecord) => person.rol === 'calisan';
export const isSalesRepresentative = (person: Pick<UserRecord, 'rol'>) => person.rol === 'temsilci';

/** Whether its people have accounts under "Personel". Without a team that begins with the first helper who signs in. */
export const hasStaffAccounts = ({ isletme, ekip }: Pick<UserRecord, 'isletme' | 'ekip'>) =>
  isletme || Object.keys(ekip).length > 0;

export const userSettingsToMap = (business: UserRecord): Fields => user.changes(business, ...hiddenSettings);

/** All of them are taken from the map: one that it lacks gets its default, never the old value. */
export function withSettings(business: UserRecord, map: Fields): UserRecord {
  const read = readUserProfile(business.id, map);
  return { ...business, ...Object.fromEntries(hiddenSettings.map((key) => [key, read[key]])) };
}

/** Whether a newly arrived document says anything new. When somebody joined the team is no news. */
export const sameUser = (a: UserRecord, b: UserRecord): boolean => sameValue(a, b);

function sameValue(a: unknown, b: unknown): boolean {
  if (a === b) return true;
  if (a instanceof Date && b instanceof Date) return a.getTime() === b.getTime();
  if (Array.isArray(a) && Array.isArray(b))
    return a.length === b.length && a.every((entry, index) => sameValue(entry, b[index]));
  if (!isMap(a) || !isMap(b)) return false;
  const keys = Object.keys(a);
  return (
    keys.length === Object.keys(b).length &&
    keys.every((key) => key in b && ((key === 'tarih' && 'randevuVerir' in a) || sameValue(a[key], b[key])))
  );
}
