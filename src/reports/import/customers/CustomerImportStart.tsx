import Button from '@mui/material/Button';
import type { ReactNode } from 'react';
import { Card } from '#/kit/frames/Card';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { Problem } from '#/kit/views/Problem';
import { StatusNote } from '#/kit/views/StatusNote';
import { openingBalance } from '#/model/job';
import { webAddress } from '#/platform/deployment';
import { shareCustomerImportTemplate } from '#/reports/import/importTemplates';
import IconDownload from '~icons/ic/round-download';
import IconUpload from '~icons/ic/round-upload-file';
import styles from './CustomerImportPage.module.css';

interface CustomerImportStartProps {
  busy: boolean;
  message: string;
  mayWriteBalances: boolean;
  onChooseFile: () => void;
  /** An import that can be taken back. */
  children: ReactNode;
}

export function CustomerImportStart({
  busy,
  message,
  mayWriteBalances,
  onChooseFile,
  children,
}: CustomerImportStartProps) {
  const columns = ['Ad Soyad', 'Telefon', 'Adres', 'Not', ...(mayWriteBalances ? ['Açık bakiye'] : [])];
  return (
    <PageWidthBox>
      <div className={styles.body}>
        {children}
        <div>
          <h2 className={styles.heading}>Defterini taşı</h2>
          <p>Müşteri listeni Excel (.xlsx) ya da CSV dosyasından al. Her satır bir müşteri olsun.</p>
        </div>
        <Card title="Sütunlar">
          <div className={styles.notes}>
            {columns.map((name) => (
              <StatusNote key={name} tone="bilgi">
                {name}
              </StatusNote>
            ))}
          </div>
          <p className={styles.muted}>
            Sütun adları farklıysa da olur; sonraki adımda hangi sütunun ne olduğunu sen seçersin. Ad ve soyad
            ayrı sütunlardaysa ikisini de "Ad / soyad" seç.
          </p>
          {mayWriteBalances && (
            <p className={styles.muted}>
              Açık bakiye, müşterinin carisine "{openingBalance}" borcu olarak yazılır; ciroya ve kâra girmez.
            </p>
          )}
        </Card>
        <Button variant="contained" startIcon={<IconUpload />} loading={busy} onClick={onChooseFile}>
          Dosya seç
        </Button>
        <Button startIcon={<IconDownload />} onClick={shareCustomerImportTemplate}>
          Boş şablonu indir
        </Button>
        <Problem>{message}</Problem>
        <p className={styles.muted}>
          İpucu: liste bilgisayardaysa {webAddress()} adresine girip aynı yerden aktarabilirsin.
        </p>
      </div>
    </PageWidthBox>
  );
}
