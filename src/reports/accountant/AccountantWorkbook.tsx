import Button from '@mui/material/Button';
import { useBusiness } from '#/account/appState';
import type { PeriodReportData } from '#/data/monthForAccountant';
import { ActionButton } from '#/kit/controls/ActionButton';
import { confirmAction } from '#/kit/dialogs/confirmAction';
import { Card } from '#/kit/frames/Card';
import { clockOf } from '#/kit/text/calendar';
import { formatDate, formatMonthYear } from '#/kit/text/dates';
import { formatLira } from '#/kit/text/money';
import { numberWithAccusative } from '#/kit/text/numberWithGenitiveSuffix';
import { AlertGroupCard } from '#/kit/views/AlertGroupCard';
import { StatusNote } from '#/kit/views/StatusNote';
import { saveWorkbook } from '#/kit/xlsx/saveWorkbook';
import type { CustomerRecord } from '#/model/customer';
import { accountantWorkbookSheets, summarySheet } from '#/reports/accountant/accountantWorkbookSheets';
import { TaxNumberHint } from '#/reports/accountant/TaxNumberHint';
import { workbookFileName } from '#/reports/accountant/workbookFileName';
import IconDownload from '~icons/ic/outline-file-download';
import IconInfo from '~icons/ic/outline-info';
import IconWarning from '~icons/ic/outline-warning-amber';
import styles from './AccountantWorkbook.module.css';

interface AccountantWorkbookProps {
  month: PeriodReportData;
  customers: readonly CustomerRecord[];
  thisMonth: Date;
  onReload: () => void;
  onSelectMonth: (month: Date) => void;
}

/** What the file will hold, and the button that saves it. */
export function AccountantWorkbook(props: AccountantWorkbookProps) {
  const { month, customers, thisMonth, onReload, onSelectMonth } = props;
  const { start, missingParts } = month;
  const business = useBusiness();
  const sheets = accountantWorkbookSheets({ month, customers, business });
  const lists = [...sheets].filter(([name]) => name !== summarySheet);
  const isIncomplete = missingParts.length > 0;
  const isEmpty = !isIncomplete && lists.every(([, rows]) => rows.length === 1);

  async function downloadAccountantWorkbook() {
    const missing = missingParts.join(', ');
    const goesOn =
      !isIncomplete ||
      (await confirmAction({
        title: 'Döküm eksik',
        text: `${missing} okunamadı. Eksik dosya müşavire yanlış bilgi verir; önce "Yeniden dene" de. Yine de indirilsin mi?`,
        yes: 'Eksik indir',
        destructive: false,
      }));
    if (!goesOn) return;
    await saveWorkbook(
      workbookFileName(business, start),
      sheets,
      isIncomplete ? 'Eksik Excel kaydedildi.' : undefined,
    );
  }

  return (
    <>
      {isEmpty && (
        <AlertGroupCard
          icon={IconInfo}
          tone="sonuk"
          title={`${formatMonthYear(start)} için kayıt yok.`}
          description={`Bu ayda tahsilat, kasa, ${business.isletme ? 'satış, ' : ''}iş ya da fatura girilmemiş; döküm 0 görünür.`}
        >
          {start.getTime() !== thisMonth.getTime() && (
            <Button onClick={() => onSelectMonth(thisMonth)}>
              {formatDate(thisMonth, 'MMMM')} {numberWithAccusative(clockOf(thisMonth).year)} göster
            </Button>
          )}
        </AlertGroupCard>
      )}
      {isIncomplete && (
        <AlertGroupCard
          icon={IconWarning}
          tone="uyari"
          title={`${missingParts.join(', ')} okunamadı; döküm eksik.`}
          description="Okunamayan bölüm 0 görünür. İnternet gelince yeniden dene."
        >
          <Button onClick={onReload}>Yeniden dene</Button>
        </AlertGroupCard>
      )}
      <Card>
        <dl className={styles.sums}>
          {sheets.get(summarySheet)!.map(
            ([label, amount]) =>
              typeof amount === 'number' && (
                <div key={String(label)} className={styles.sum}>
                  <dt>{String(label)}</dt>
                  <dd>{formatLira(amount)}</dd>
                </div>
              ),
          )}
        </dl>
      </Card>
      <ul className={styles.sheets} aria-label="Sayfalar">
        {lists.map(([name, rows]) => (
          <li key={name}>
            <StatusNote tone="sonuk">
              {name} · {rows.length - 1}
            </StatusNote>
          </li>
        ))}
      </ul>
      <ActionButton
        variant="contained"
        size="large"
        startIcon={<IconDownload />}
        onClick={downloadAccountantWorkbook}
      >
        Excel'i indir
      </ActionButton>
      <TaxNumberHint />
    </>
  );
}
