import Button from '@mui/material/Button';
import type { CustomerTask } from '#/customers/card/useCustomerTasks';
import styles from './CustomerActionBar.module.css';

/** In reach of the thumb, however long the page is. */
export function CustomerActionBar({ tasks }: { tasks: CustomerTask[] }) {
  if (tasks.length === 0) return null;
  return (
    <div className={styles.bar} data-bottom-bar>
      <div className={styles.buttons}>
        {tasks.map(({ label, icon: Picture, onPressed }, index) => (
          <Button
            key={label}
            variant={index === 0 ? 'contained' : 'outlined'}
            startIcon={<Picture />}
            onClick={onPressed}
          >
            {label}
          </Button>
        ))}
      </div>
    </div>
  );
}
