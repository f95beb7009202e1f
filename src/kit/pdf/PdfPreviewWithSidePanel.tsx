import type { ReactNode } from 'react';
import styles from './PdfPreviewWithSidePanel.module.css';

/** On a wide screen: a document beside what can be done with it. */
export function PdfPreviewWithSidePanel({ preview, side }: { preview: ReactNode; side: ReactNode }) {
  return (
    <div className={styles.body}>
      <div>{preview}</div>
      <div className={styles.side}>{side}</div>
    </div>
  );
}
