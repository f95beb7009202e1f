import { momentAt } from '#/kit/text/calendar';
import { formatDayMonth, formatMonthYear } from '#/kit/text/dates';
import { formatLira } from '#/kit/text/money';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { worksHere } from '#/model/rights';
import type { StaffMovementRecord } from '#/model/staffMovement';
import type { UserRecord } from '#/model/user';

/** "2026-12" is "Aralık 2026"; what is no month stays as it is. */
export function periodLabelOfKey(key: string): string {
  const [year = '', month = ''] = key.split('-');
  const isMonth = /^\d+$/.test(year) && /^\d+$/.test(month) && Number(month) >= 1 && Number(month) <= 12;
  return isMonth ? formatMonthYear(momentAt(Number(year), Number(month))) : key;
}

type Labelled = Pick<StaffMovementRecord, 'tur' | 'donem' | 'aciklama'>;

export function staffEntryLabel({ tur, donem, aciklama }: Labelled): string {
  switch (tur) {
    case 'maas':
      return `${periodLabelOfKey(donem)} maaşı`;
    case 'satisPrimi':
      return `${periodLabelOfKey(donem)} satış primi`;
    case 'prim':
      return joinNonBlankWithDot(['Prim', aciklama.trim()]);
    case 'acilis':
      return 'Açılış bakiyesi';
    case 'odeme':
      return 'Ödeme';
    case 'avans':
      return 'Avans';
    case 'mahsup':
      return 'Üzerindeki nakitten mahsup';
    default:
      return tur;
  }
}

/** What the member has said to an entry that asks him; "" for all others. */
function confirmationStateText(
  { tur, onay, onayTarihi, onayNotu }: StaffMovementRecord,
  canAnswer: boolean,
): string {
  const day = onayTarihi ? ` ${formatDayMonth(onayTarihi)}` : '';
  const note = onayNotu && `: ${onayNotu}`;
  switch (`${tur === 'mahsup' ? 'mahsup ' : ''}${onay}`) {
    case 'bekliyor':
      return canAnswer ? 'çalışanın "Aldım" demesi bekleniyor' : '';
    case 'alindi':
      return `çalışan aldığını onayladı${day}`;
    case 'itiraz':
      return `çalışan almadığını bildirdi${day}${note}`;
    case 'mahsup bekliyor':
      return 'çalışanın onayı bekleniyor';
    case 'mahsup onaylandi':
      return `çalışan onayladı${day}`;
    case 'mahsup reddedildi':
      return `çalışan onaylamadı${day}${note}`;
    default:
      return '';
  }
}

/** Money that he was paid is no question any more once he can't answer it. */
export const accountLineDetail = (entry: StaffMovementRecord, canAnswer: boolean) =>
  joinNonBlankWithDot([
    entry.yontem,
    // The label of a bonus names it already.
    entry.tur === 'prim' ? '' : entry.aciklama,
    entry.dokum,
    entry.eskiOdenen > 0 ? `${formatLira(entry.eskiOdenen)} eski kayıtla ödendi` : '',
    entry.iptal ? '' : confirmationStateText(entry, canAnswer),
    entry.giren,
  ]);

/** Only in a team do people see their account, and nobody once his sign-in is closed. */
export const canAnswer = (business: UserRecord, uid: string) => business.isletme && worksHere(business, uid);

/** Still asks the member for his word: a cancelled entry doesn't, whatever it says. */
export const awaitsMember = ({ onay, iptal }: StaffMovementRecord) => onay === 'bekliyor' && !iptal;

/** He says that he didn't get the money: whoever pays him has to put it right. */
export const isDisputed = ({ onay, iptal }: StaffMovementRecord) => onay === 'itiraz' && !iptal;
