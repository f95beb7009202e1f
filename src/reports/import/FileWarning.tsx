import type { ReactNode } from 'react';
import styles from './FileWarning.module.css';

/** What wasn't found in a chosen file, or not read: looked at before the import, since nothing asks again. */
export const FileWarning = ({ children }: { children: ReactNode }) => (
  <p className={styles.warning} role="status">
    {children}
  </p>
);

export const UnreadSheets = ({ filledSheets }: { filledSheets: number }) =>
  filledSheets > 1 && (
    <FileWarning>
      Dosyada {filledSheets} sayfa dolu, yalnız ilki okundu. Ötekini yüklemek için Excel'de en başa taşı.
    </FileWarning>
  );
