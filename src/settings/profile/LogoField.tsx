import Button from '@mui/material/Button';
import { type CSSProperties, useState } from 'react';
import { useBusiness } from '#/account/appState';
import { ActionButton } from '#/kit/controls/ActionButton';
import { usePage } from '#/kit/pages/usePage';
import { isSalesRepresentative } from '#/model/user';
import { pickCompanyLogo, removeCompanyLogo } from '#/settings/profile/companyLogo';
import styles from './LogoField.module.css';

/** A logo is saved as soon as it is chosen, apart from the texts beside it. */
export function LogoField() {
  const business = useBusiness();
  const { isOpen } = usePage();
  return (
    <div className={styles.room}>
      <div className={styles.row}>
        {business.logo ? <Logo key={business.logo} logo={business.logo} /> : <NoLogo />}
        <div className={styles.side}>
          <div className={styles.buttons}>
            <ActionButton variant="outlined" onClick={() => pickCompanyLogo(business, isOpen)}>
              {business.logo ? 'Logoyu değiştir' : 'Logo seç'}
            </ActionButton>
            {business.logo && <Button onClick={() => removeCompanyLogo(business)}>Kaldır</Button>}
          </div>
          <p className={styles.hint}>
            {isSalesRepresentative(business)
              ? 'Tekliflerin başına basılır.'
              : 'Servis formu ve tekliflerin başına basılır.'}
          </p>
        </div>
      </div>
    </div>
  );
}

const NoLogo = () => (
  <div className={styles.noLogo}>
    Logo
    <br />
    yok
  </div>
);

/** Lettering is shown wide, so that it can be read. */
function Logo({ logo }: { logo: string }) {
  const [ratio, setRatio] = useState(1);
  return (
    <img
      className={ratio > 1.3 ? styles.wideLogo : styles.logo}
      style={{ '--ratio': ratio } as CSSProperties}
      src={`data:image/*;base64,${logo}`}
      alt="Firma logosu"
      onLoad={({ currentTarget }) => setRatio(currentTarget.naturalWidth / currentTarget.naturalHeight)}
    />
  );
}
