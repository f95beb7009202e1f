/*
 * Renders the name of a key as a kbd element.
 */
import styles from './KeyHint.module.css';

export const KeyHint = ({ keys }: { keys: string }) => <kbd className={styles.key}>{keys}</kbd>;
