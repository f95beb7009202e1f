/*
 * Fills the place of the stock list when it has no rows, with one text for a search that found
 * nothing and another for a business that has no products yet.
 */
import Button from '@mui/material/Button';
import { useCurrentUser } from '#/account/appState';
import { pushScreen } from '#/kit/pages/pageStack';
import { EmptyState } from '#/kit/views/EmptyState';
import { isEmployeeUser, isSalesRepresentative } from '#/model/user';
import { stockImportPage } from '#/reports/pages';
import IconInventory from '~icons/ic/outline-inventory-2';
import IconUpload from '~icons/ic/round-upload-file';

export function NoStock({ isSearched }: { isSearched: boolean }) {
  const person = useCurrentUser();
  if (isSearched) return <EmptyState icon={IconInventory} message="Aramana uyan ürün yok." />;
  // Employees and sales representatives get the same text without the import button; action is
  // then false, which React draws as nothing.
  const mayImport = !isEmployeeUser(person) && !isSalesRepresentative(person);
  return (
    <EmptyState
      icon={IconInventory}
      title="Henüz stok yok"
      message="Parça ve malzemelerini ekle; işe malzeme yazınca stoktan düşer."
      action={
        mayImport && (
          <Button variant="outlined" startIcon={<IconUpload />} onClick={() => pushScreen(stockImportPage)}>
            Excel'den yükle
          </Button>
        )
      }
    />
  );
}
