import Button from '@mui/material/Button';
import styles from './panel.module.css';

/** Below the first few of a longer list. */
export function SeeAllButton({ count, onClick }: { count: number; onClick: () => void }) {
  return (
    <Button className={styles.seeAll} onClick={onClick}>
      Tümünü gör ({count})
    </Button>
  );
}
