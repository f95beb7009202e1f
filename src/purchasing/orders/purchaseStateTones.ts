/*
 * Gives each purchase state its tone; onayda, onaylandi and kismen share one, red and iptal
 * another.
 */
import type { StatusTone } from '#/kit/statusTone';
import type { PurchaseRecord } from '#/model/purchase';

export const purchaseStateTones: Record<PurchaseRecord['durum'], StatusTone> = {
  onayda: 'uyari',
  onaylandi: 'uyari',
  kismen: 'uyari',
  siparis: 'bilgi',
  tamam: 'tamam',
  red: 'sonuk',
  iptal: 'sonuk',
};
