import { EmptyState } from '#/kit/views/EmptyState';
import IconInventory from '~icons/ic/outline-inventory-2';

export const NoStock = ({ isSearched }: { isSearched: boolean }) =>
  isSearched ? (
    <EmptyState icon={IconInventory} message="Aramana uyan ürün yok." />
  ) : (
    <EmptyState
      icon={IconInventory}
      title="Henüz stok yok"
      message="Parça ve malzemelerini ekle; işe malzeme yazınca stoktan düşer."
    />
  );
