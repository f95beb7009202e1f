import Button from '@mui/material/Button';
import { useCurrentUser } from '#/account/appState';
import { customerEditorPage } from '#/customers/pages';
import { pushScreen } from '#/kit/pages/pageStack';
import { EmptyState } from '#/kit/views/EmptyState';
import { isEmployeeUser, isSalesRepresentative } from '#/model/user';
import { customerImportPage } from '#/reports/pages';
import IconPeople from '~icons/ic/outline-people';
import IconUpload from '~icons/ic/round-upload-file';
import styles from './NoCustomers.module.css';

interface NoCustomersProps {
  /** What was looked for; "" when there are no customers at all. */
  searched: string;
  canAdd: boolean;
}

export function NoCustomers({ searched, canAdd }: NoCustomersProps) {
  const person = useCurrentUser();
  const mayImport = !isEmployeeUser(person);
  const addCustomer = () => pushScreen(customerEditorPage, { initialText: searched });
  if (searched) {
    return (
      <EmptyState
        icon={IconPeople}
        message="Aramana uyan müşteri yok."
        action={
          canAdd && (
            <Button variant="contained" onClick={addCustomer}>
              <span className={styles.label}>Yeni müşteri: {searched}</span>
            </Button>
          )
        }
      />
    );
  }
  return (
    <EmptyState
      icon={IconPeople}
      title="Henüz müşteri yok"
      message={`İlk müşterini ekle${mayImport ? " ya da listeni Excel'den aktar" : ''}; ${isSalesRepresentative(person) ? 'görüşme ve teklifler' : 'randevu, teklif ve iş'} onun kartında toplanır.`}
      action={
        (canAdd || mayImport) && (
          <div className={styles.actions}>
            {canAdd && (
              <Button variant="contained" onClick={addCustomer}>
                İlk müşterini ekle
              </Button>
            )}
            {mayImport && (
              <Button
                variant="outlined"
                startIcon={<IconUpload />}
                onClick={() => pushScreen(customerImportPage)}
              >
                Excel'den aktar
              </Button>
            )}
          </div>
        )
      }
    />
  );
}
