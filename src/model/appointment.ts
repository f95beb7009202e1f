import type { CancellationInfo } from '#/model/cancellation';
import { checklistAnswer, checklistCopy } from '#/model/checklist';
import { type CustomerRecord, customerDisplayName } from '#/model/customer';
import { jobPhoto } from '#/model/jobPhoto';
import { type MaterialLine, materialLines, usedMaterial } from '#/model/materialLine';
import { missingItem } from '#/model/missingItem';
import {
  date,
  dateOrNow,
  Field,
  listOf,
  oneOf,
  type PartValue,
  part,
  type RecordOf,
  record,
  text,
  textOrNull,
  truth,
  typedText,
  whole,
  within,
} from '#/model/record';
import type { Fields } from '#/model/writes';

export const appointmentKinds = ['is', 'kesif', 'gorusme'] as const;
const appointmentStates = ['bekliyor', 'yolda', 'basladi', 'tamam', 'iptal'] as const;
export const priorities = [
  { key: 'acil', label: 'Acil' },
  { key: 'normal', label: 'Normal' },
  { key: 'planli', label: 'Planlı' },
] as const;

/** What the office saves. */
const saved = {
  musteriId: text,
  musteriAd: text,
  /** The salesperson behind the visit; he sees what carries his uid. */
  satisciUid: text,
  musteriTel: text,
  musteriAdres: text,
  musteriIsletme: truth,
  /** Work, a survey of the place, or a sales meeting. */
  tur: oneOf(appointmentKinds, 'is'),
  /** What the depot has laid out stands in its own list, never here. */
  malzemeListesi: new Field<MaterialLine[]>(materialLines.read, (lines) =>
    materialLines.write(lines.map((line) => ({ ...line, hazir: false }))),
  ),
  malzemeTalepId: textOrNull,
  cihazId: textOrNull,
  cihazBaslik: text,
  zaman: dateOrNow,
  aciklama: typedText,
  durum: oneOf(appointmentStates, 'bekliyor'),
  yolaCikis: date,
  baslama: date,
  oncelik: oneOf(
    priorities.map((priority) => priority.key),
    'normal',
  ),
  /** The time that was promised to the customer. */
  sozZamani: date,
  kontrolListesi: checklistCopy,
  isId: textOrNull,
  atananUid: textOrNull,
  atananAd: text,
  kapanis: date,
  /** The sale that the visit was made for. */
  teklifId: textOrNull,
  /** Planned minutes. */
  sure: within(0, 1440, whole),
  /** The quote that was written at this survey or meeting; on other visits, the sale whose work it takes along. */
  verilenTeklifId: textOrNull,
  /** The note on the customer's card, for who stands at his door: only what somebody wrote or sent him. */
  musteriNot: typedText.leftOutWhenEmpty,
};

/** Goods for a visit that the depot didn't hand to its technician. */
const takenGoods = part({
  talepId: text,
  /** The colleague who got them; "" when they were handed out before there was a technician. */
  ustaAd: text,
  /** The team vehicle in which they lie. */
  tasiyici: text.leftOutWhenEmpty,
  kalemler: materialLines,
});
export type TakenGoods = PartValue<typeof takenGoods>;

const proofPhoto = part({
  yol: text,
  tur: oneOf(['eksik', 'bitis'], 'bitis'),
  ustaAd: text,
  sebep: text,
  tarih: date,
});
export type ProofPhoto = PartValue<typeof proofPhoto>;
const proofPhotos = listOf(proofPhoto);

/** What comes from the field, the final check and the server; a save of the office leaves it alone. */
const writtenElsewhere = {
  kontrol: oneOf(['bekliyor', 'eksik', 'tamam'], ''),
  eksikler: listOf(missingItem),
  kontrolEden: text,
  kontrolTarihi: date,
  kontrolImza: text,
  fotolar: listOf(jobPhoto),
  kanitFotolari: new Field<ProofPhoto[]>((stored, now, document) =>
    proofPhotos.read(stored, now, document).filter((photo) => photo.yol !== ''),
  ),
  hakedis: whole,
  hakedisKalem: text,
  hakedisOdeme: date,
  kesifNotu: text,
  sonrakiRandevuId: textOrNull,
  musteriImza: text,
  musteriImzaAd: text,
  musteriImzaTarihi: date,
  kullanilan: usedMaterial,
  formNo: new Field<number | null>((stored) => (Number.isInteger(stored) ? (stored as number) : null)),
  dogrulamaAnahtari: text,
  iptalSebep: text,
  iptalEden: text,
  iptalTarihi: date,
  kontrolSonuclari: listOf(checklistAnswer),
  /** Approved work without an amount: the server lets it wait, a person may say that there is none. */
  tutar: oneOf(['bekliyor', 'yok'], '').leftOutWhenEmpty,
  /** Who did it without having been given it, and left its price to others; `baslama` is then the day that he named. */
  yapan: text.leftOutWhenEmpty,
  /** Who has taken its goods from the depot, while somebody else is to do the work. Only the server sets it. */
  malzemeAlan: text.leftOutWhenEmpty,
  /** What others have got for it and nobody has used yet, also in addition to its list. Only the server sets it. */
  alinanMalzeme: listOf(takenGoods).leftOutWhenEmpty,
};

export const appointment = record({ ...saved, ...writtenElsewhere });
export type AppointmentRecord = RecordOf<typeof appointment>;

const savedAppointment = record(saved);
type SavedAppointment = Omit<RecordOf<typeof savedAppointment>, 'id'>;

export const appointmentToMap = (one: SavedAppointment): Fields => savedAppointment.whole(one);

/** What an edit in the office changes. How far the work is, and what others have moved meanwhile, stays. */
export const appointmentChanges = (before: SavedAppointment, after: SavedAppointment): Fields =>
  savedAppointment.edited(before, after, ['atananUid', 'atananAd'], ['cihazId', 'cihazBaslik']);

/** What a visit repeats of the customer's card, for those who can't read it. */
export const customerOnVisit = (card: CustomerRecord): Partial<AppointmentRecord> => ({
  musteriAd: customerDisplayName(card),
  musteriTel: card.tel,
  musteriAdres: card.adres,
  musteriIsletme: card.isletme,
});

export const appointmentCancellation = (one: AppointmentRecord): CancellationInfo | null =>
  one.durum === 'iptal' ? { sebep: one.iptalSebep, eden: one.iptalEden, tarih: one.iptalTarihi } : null;

/** What the work is, or for want of words on which device. */
export const appointmentWork = ({
  aciklama,
  cihazBaslik,
}: Pick<AppointmentRecord, 'aciklama' | 'cihazBaslik'>) => aciklama.trim() || cihazBaslik.trim();

/** It says what has happened: it stays true when he has given them back. */
export const whoTookGoods = ({ malzemeAlan }: Pick<AppointmentRecord, 'malzemeAlan'>) =>
  malzemeAlan && `Malzemeyi ${malzemeAlan} teslim aldı`;
