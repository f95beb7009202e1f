/*
 * Lets the person check a chosen file before its import: which column holds what, and which
 * customers come of that. The file belongs to the parent; a change goes up as a partial
 * CustomerFile and comes back as a new prop. The rows are built from it, the lists of wanted,
 * left-out and unwritten ones are derived from the rows, and the wanted ones go to onImport with
 * the texts about the others.
 */
import Button from '@mui/material/Button';
import { useMemo } from 'react';
import { OptionRow } from '#/kit/controls/OptionRow';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { SectionHeading } from '#/kit/frames/SectionHeading';
import { BottomActionBar } from '#/kit/views/BottomActionBar';
import { Problem } from '#/kit/views/Problem';
import type { CustomerRecord } from '#/model/customer';
import { CustomerColumnRow } from '#/reports/import/customers/CustomerColumnRow';
import { CustomerImportSummary } from '#/reports/import/customers/CustomerImportSummary';
import { CustomerRowsPreview } from '#/reports/import/customers/CustomerRowsPreview';
import { lacksBalance } from '#/reports/import/customers/customerColumns';
import type { CustomerFile } from '#/reports/import/customers/customerFile';
import {
  buildCustomerImportRows,
  type CustomerImportRow,
  isDoubtful,
  leftOutTexts,
  rowsToImport,
  rowsWithoutBalance,
  rowsWithUnwrittenDebt,
} from '#/reports/import/customers/customerRows';
import { FileWarning, UnreadSheets } from '#/reports/import/FileWarning';
import IconDocument from '~icons/ic/outline-description';
import IconAddGroup from '~icons/ic/round-group-add';
import styles from './CustomerImportPage.module.css';

interface CustomerFileViewProps {
  file: CustomerFile;
  existing: readonly CustomerRecord[];
  mayWriteBalances: boolean;
  busy: boolean;
  message: string;
  /**
   * Gets just the fields that change; the parent lays them over the file it has.
   */
  onChanged: (change: Partial<CustomerFile>) => void;
  onChooseFile: () => void;
  onImport: (wanted: readonly CustomerImportRow[], leftOutTexts: readonly string[]) => void;
}

/** Which column is what, and who would come of it. */
export function CustomerFileView(view: CustomerFileViewProps) {
  const { file, existing, mayWriteBalances, busy, message, onChanged, onChooseFile, onImport } = view;
  const { table, headerRow, roles, withDoubtful } = file;
  // Depends on the single fields and not on the file: flipping withDoubtful makes a new file
  // object, but the table and roles in it stay the same, so the rows aren't built again.
  const rows = useMemo(
    () => buildCustomerImportRows({ table, headerRow, roles, existing }),
    [table, headerRow, roles, existing],
  );
  // The three lists share the same rows and the same switch, so that the summary, the preview, the
  // number on the button and the import agree.
  const wanted = useMemo(() => rowsToImport(rows, withDoubtful), [rows, withDoubtful]);
  const leftOut = useMemo(() => rowsWithoutBalance(rows, withDoubtful), [rows, withDoubtful]);
  const unwritten = useMemo(() => rowsWithUnwrittenDebt(rows, withDoubtful), [rows, withDoubtful]);
  // Where balances mayn't be written the money roles can't be chosen below, so asking for such a
  // column would lead nowhere.
  const asksForBalance = mayWriteBalances && lacksBalance(table, file);
  // Either of the two is enough. With neither, the problem text shows and the button gets no
  // action, even if there are wanted rows.
  const isMapped = roles.includes('ad') || roles.includes('tel');

  // A choice of role copies the array through with(), which the memo above needs to notice it:
  // "tel" for column 1 of ["ad", "kullanma"] gives a new ["ad", "tel"]. Switching the row of names
  // off stores null, and switching it on brings back the detected row. The switch for doubtful
  // rows hangs on the rows and not on its own state, so it can be turned off again.
  return (
    <>
      <PageWidthBox>
        <div className={styles.body}>
          <div className={styles.file}>
            <IconDocument aria-hidden />
            <b>{file.fileName}</b>
            <Button disabled={busy} onClick={onChooseFile}>
              Başka dosya
            </Button>
          </div>
          <UnreadSheets filledSheets={file.filledSheets} />
          {asksForBalance && <FileWarning>Açık bakiye sütunu bulunamadı. Varsa aşağıdan seç.</FileWarning>}
          <OptionRow
            kind="switch"
            label="Sütun adları satırı var"
            detail={headerRowDetail(headerRow)}
            on={headerRow !== null}
            onChanged={(on) => onChanged({ headerRow: on ? file.detectedHeaderRow : null })}
          />
          <div>
            <SectionHeading title="Hangi sütun ne?" />
            {roles.map((role, column) => (
              <CustomerColumnRow
                key={column}
                file={file}
                column={column}
                role={role}
                mayWriteBalances={mayWriteBalances}
                onChosen={(chosen) => onChanged({ roles: roles.with(column, chosen) })}
              />
            ))}
            {!isMapped && <Problem>En az bir sütunu "Ad / soyad" ya da "Telefon" seç.</Problem>}
          </div>
          <CustomerImportSummary
            rows={rows}
            wanted={wanted}
            leftOut={leftOut}
            unwritten={unwritten}
            withBalances={roles.includes('bakiye')}
          />
          {rows.some(isDoubtful) && (
            <OptionRow
              kind="switch"
              label="Tekrar edenleri ve başka adla kayıtlı olanları da ekle"
              detail="Kapalıyken atlanır; aynı müşteri iki kez açılmaz."
              on={withDoubtful}
              onChanged={(on) => onChanged({ withDoubtful: on })}
            />
          )}
          <CustomerRowsPreview rows={rows} wanted={wanted} withBalances={roles.includes('bakiye')} />
        </div>
      </PageWidthBox>
      <BottomActionBar
        primaryLabel={`${wanted.length} müşteriyi aktar`}
        primaryIcon={IconAddGroup}
        busy={busy}
        warningText={message}
        onPrimary={
          isMapped && wanted.length > 0 ? () => onImport(wanted, leftOutTexts(leftOut, unwritten)) : undefined
        }
      />
    </>
  );
}

/**
 * The index counts from 0 and the text from 1: 2 reads "3. satır". Null means that there is no row
 * of names; 0 has its own sentence because nothing stands above it.
 */
function headerRowDetail(headerRow: number | null): string {
  if (headerRow === null) return 'İlk satırdan başlayarak hepsi müşteri sayılır.';
  if (headerRow === 0) return '1. satır sütun adı; aktarılmaz.';
  return `${headerRow + 1}. satır sütun adı; o ve üstündekiler aktarılmaz.`;
}
