import styles from './ProductSeal.module.css';

export function ProductSeal() {
  return (
    <span className={styles.seal}>
      <img className={styles.picture} src="/assets/marka/muhur_deri.jpg" alt="" width={26} height={26} />
      ORTAFEL
    </span>
  );
}
