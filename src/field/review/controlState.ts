import type { StatusTone } from '#/kit/statusTone';
import type { AppointmentRecord } from '#/model/appointment';

type Checked = Pick<AppointmentRecord, 'durum' | 'kontrol' | 'kontrolEden'>;

/** How far the office's check of finished work is. */
export function controlState({ durum, kontrol, kontrolEden }: Checked): { text: string; tone: StatusTone } {
  switch (kontrol || (durum === 'tamam' && 'bekliyor')) {
    case 'bekliyor':
      return { text: 'Usta bitirdi · kontrol bekliyor', tone: 'bilgi' };
    case 'eksik':
      return { text: 'Eksik var · ustada', tone: 'uyari' };
    case 'tamam':
      return { text: kontrolEden ? `Teslim onaylandı · ${kontrolEden}` : 'Teslim onaylandı', tone: 'tamam' };
    default:
      return { text: 'Usta henüz bitirmedi', tone: 'sonuk' };
  }
}
