import styles from './BrandLoadingScreen.module.css';

export function BrandLoadingScreen() {
  return (
    <main className={styles.screen}>
      <img className={styles.seal} src="/assets/marka/muhur_deri.jpg" alt="Ortafel" />
      <div className={styles.bar} role="progressbar" aria-label="Yükleniyor" />
    </main>
  );
}
