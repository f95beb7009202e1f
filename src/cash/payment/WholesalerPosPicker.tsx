import MenuItem from '@mui/material/MenuItem';
import TextField from '@mui/material/TextField';
import { useBusiness, useRights } from '#/account/appState';
import { useQuery } from '#/account/useQuery';
import { watchSuppliers } from '#/data/purchaseQueries';
import type { CustomerPayment } from '#/model/customerPayment';
import styles from './payment.module.css';

interface WholesalerPosPickerProps {
  selected: CustomerPayment['wholesaler'];
  onChanged: (wholesaler: CustomerPayment['wholesaler']) => void;
}

/** Whose terminal the card went through: that wholesaler then owes the business the amount. */
export function WholesalerPosPicker({ selected, onChanged }: WholesalerPosPickerProps) {
  const { usesCashDesk } = useRights();
  const keepers = useBusiness().isletme ? 'Patron ya da muhasebe' : 'Patron';
  const { value: wholesalers, error } = useQuery(watchSuppliers);
  if (!wholesalers) {
    return error ? (
      <p className={styles.hint}>Toptancı listesi okunamadı. {keepers} Kasa &gt; Toptancılar'dan baksın.</p>
    ) : null;
  }
  if (wholesalers.length === 0) {
    return (
      <p className={styles.hint}>
        Toptancı listesi boş.{' '}
        {usesCashDesk
          ? "Önce Kasa > Toptancılar'dan toptancıyı ekle."
          : `${keepers} önce Kasa > Toptancılar'dan toptancıyı eklesin.`}
      </p>
    );
  }
  return (
    <TextField
      select
      fullWidth
      label="Hangi toptancının POS cihazı?"
      helperText="Ödeme o toptancının carisinden düşer."
      value={wholesalers.some(({ id }) => id === selected?.id) ? selected!.id : ''}
      onChange={({ target }) => onChanged(wholesalers.find(({ id }) => id === target.value))}
    >
      {wholesalers.map(({ id, ad }) => (
        <MenuItem key={id} value={id}>
          {ad}
        </MenuItem>
      ))}
    </TextField>
  );
}
