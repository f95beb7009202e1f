import { newId } from '#/data/query';
import type { Paths } from '#/data/repository';
import { isSameDay } from '#/kit/text/calendar';
import { cashMovementToMap, wholesalerPaymentCategory } from '#/model/cashMovement';
import type { SupplierRecord } from '#/model/supplier';
import { type SupplierMovement, supplierMovement } from '#/model/supplierMovement';
import type { Write } from '#/model/writes';

type NewSupplierMovement = Pick<SupplierMovement, 'tur' | 'tutar' | 'aciklama' | 'tarih' | 'vade'> &
  Partial<Pick<SupplierMovement, 'faturaId'>>;

/** A payment leaves the cash desk in the same moment: neither is ever seen without the other. */
export function supplierMovementWrites(
  repository: Paths,
  { id: tedarikciId, ad }: Pick<SupplierRecord, 'id' | 'ad'>,
  { now, ...movement }: NewSupplierMovement & { now: Date },
): Write[] {
  const { tur, tutar, tarih } = movement;
  const kasaId = tur === 'odeme' ? newId() : '';
  const writes: Write[] = [
    {
      path: repository.path('tedarikciHareketleri', newId()),
      set: supplierMovement.whole({ faturaId: '', ...movement, tedarikciId, kasaId, iptal: null }),
    },
  ];
  if (kasaId) {
    const expense = {
      gider: true,
      tutar,
      kategori: wholesalerPaymentCategory,
      aciklama: ad,
      tarih,
      // An invoice that is paid at once may bear a day to come: the money is gone now.
      odendi: isSameDay(tarih, now) ? null : now,
      kaynak: '',
      kaynakId: '',
    };
    writes.push({ path: repository.path('kasa', kasaId), set: cashMovementToMap(expense) });
  }
  return writes;
}
