import {
  date,
  dateOrNow,
  oneOf,
  type RecordOf,
  record,
  text,
  textOrNull,
  typedText,
  whole,
} from '#/model/record';
import { type Fields, serverTime } from '#/model/writes';

const takenIn = {
  /** 0 until the server has given one. */
  no: whole,
  musteriId: text,
  musteriAd: text,
  musteriTel: text,
  cihazId: textOrNull,
  randevuId: textOrNull,
  tur: typedText,
  marka: typedText,
  model: typedText,
  seriNo: typedText,
  sikayet: typedText,
  aksesuar: typedText,
  /** Who brought the device, and who took it. */
  teslimEden: typedText,
  teslimAlan: typedText,
  tarih: dateOrNow,
  durum: oneOf(['atolyede', 'hazir', 'iade'], 'atolyede'),
  iadeTarihi: date,
  hazirTarihi: date,
};

/** Given when the device goes back; the image is "" when the customer signed on paper. */
const returnSignature = {
  iadeImza: text.leftOutWhenEmpty,
  iadeAlan: typedText.leftOutWhenEmpty,
  iadeEden: typedText.leftOutWhenEmpty,
};

/** A device that the business has taken into its workshop. */
export const workshopIntake = record({ ...takenIn, ...returnSignature });
export type WorkshopIntake = RecordOf<typeof workshopIntake>;

/** Why a step comes too late for whoever had the device's entry standing open. */
export const intakeIsOver = ({ durum }: Pick<WorkshopIntake, 'durum'>) =>
  durum === 'iade' ? 'Bu cihaz bu arada müşteriye geri verildi.' : null;

export const intakeReadyFields: Fields = { durum: 'hazir', hazirTarihi: serverTime };
export const intakeReturnFields = (
  signature: Pick<WorkshopIntake, keyof typeof returnSignature>,
): Fields => ({ ...record(returnSignature).whole(signature), durum: 'iade', iadeTarihi: serverTime });

/** "AT-0007"; without a number the beginning of its id, so that every paper has something to quote. */
export const workshopReceiptNumber = ({ id, no }: Pick<WorkshopIntake, 'id' | 'no'>) =>
  `AT-${no > 0 ? String(no).padStart(4, '0') : id.slice(0, 6).toUpperCase()}`;

export const intakeNumberOrWaiting = (one: Pick<WorkshopIntake, 'id' | 'no'>, serverNumbers: boolean) =>
  serverNumbers && one.no < 1 ? 'Numara bekliyor' : workshopReceiptNumber(one);

export const intakeNumberPendingNotice = (one: Pick<WorkshopIntake, 'no'>, serverNumbers: boolean) =>
  serverNumbers && one.no < 1
    ? 'Numara bağlanınca verilir; numarası gelince belgeyi listeden açıp müşteriye gönderebilirsin.'
    : null;
