/*
 * Shows a key or key combination as a styled kbd.
 */
import styles from './KeyHintChip.module.css';

export const KeyHintChip = ({ keys }: { keys: string }) => <kbd className={styles.key}>{keys}</kbd>;
