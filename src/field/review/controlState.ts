import type { StatusTone } from '#/kit/statusTone';
import type { AppointmentRecord } from '#/model/appointment';
import { canBeSentBack } from '#/model/awaitsDecision';
import type { UserRecord } from '#/model/user';

type Checked = Pick<AppointmentRecord, 'durum' | 'kontrol' | 'kontrolEden' | 'atananUid'>;

/** How far the office's check of finished work is. */
export function controlState(one: Checked, business: UserRecord): { text: string; tone: StatusTone } {
  const { durum, kontrol, kontrolEden, atananUid } = one;
  switch (kontrol || (durum === 'tamam' && 'bekliyor')) {
    case 'bekliyor':
      return { text: atananUid ? 'Usta bitirdi · kontrol bekliyor' : 'Kontrol bekliyor', tone: 'bilgi' };
    case 'eksik':
      return { text: canBeSentBack(one, business) ? 'Eksik var · ustada' : 'Eksik var', tone: 'uyari' };
    case 'tamam':
      return { text: kontrolEden ? `Teslim onaylandı · ${kontrolEden}` : 'Teslim onaylandı', tone: 'tamam' };
    default:
      return { text: 'Usta henüz bitirmedi', tone: 'sonuk' };
  }
}
