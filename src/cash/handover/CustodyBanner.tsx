import Button from '@mui/material/Button';
import { toneColors } from '#/kit/statusTone';
import { formatLira } from '#/kit/text/money';
import { type CustodyBalance, heldCash } from '#/model/cashCustody';
import styles from './CustodyBanner.module.css';

interface CustodyBannerProps {
  balance: CustodyBalance;
  /** "Alacağından düşmeyi iste" */
  onSetOff?: (() => unknown) | undefined;
}

/** On a member's account: cash that he still has to hand over. */
export function CustodyBanner({ balance, onSetOff }: CustodyBannerProps) {
  return (
    <div className={styles.banner} style={toneColors('uyari')}>
      <div className={styles.line}>
        <span>Üzerindeki nakit · kasaya teslim edilecek</span>
        <b>{formatLira(heldCash(balance))}</b>
      </div>
      {balance.pending >= 1 && <small>{formatLira(balance.pending)} teslim onay bekliyor.</small>}
      {onSetOff && (
        <Button color="inherit" className={styles.action} onClick={onSetOff}>
          Alacağından düşmeyi iste
        </Button>
      )}
    </div>
  );
}
