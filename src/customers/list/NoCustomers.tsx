import Button from '@mui/material/Button';
import { customerEditorPage } from '#/customers/pages';
import { pushScreen } from '#/kit/pages/pageStack';
import { EmptyState } from '#/kit/views/EmptyState';
import IconPeople from '~icons/ic/outline-people';
import styles from './NoCustomers.module.css';

interface NoCustomersProps {
  /** What was looked for; "" when there are no customers at all. */
  searched: string;
  canAdd: boolean;
  isSalesRep: boolean;
}

export function NoCustomers({ searched, canAdd, isSalesRep }: NoCustomersProps) {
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
      message={`İlk müşterini ekle; ${isSalesRep ? 'görüşme ve teklifler' : 'randevu, teklif ve iş'} onun kartında toplanır.`}
      action={
        canAdd && (
          <Button variant="contained" onClick={addCustomer}>
            İlk müşterini ekle
          </Button>
        )
      }
    />
  );
}
