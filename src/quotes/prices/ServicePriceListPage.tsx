import Button from '@mui/material/Button';
import { useAppState, useBusiness } from '#/account/appState';
import { OptionRow } from '#/kit/controls/OptionRow';
import { useBusy } from '#/kit/controls/useBusy';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { PageColumn } from '#/kit/frames/PageColumn';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { SectionHeading } from '#/kit/frames/SectionHeading';
import { TopBar } from '#/kit/frames/TopBar';
import { openWhatsAppChat } from '#/kit/outside/outside';
import { pushScreen } from '#/kit/pages/pageStack';
import { UnsavedChangesGuard } from '#/kit/pages/UnsavedChangesGuard';
import { usePage } from '#/kit/pages/usePage';
import { pdfPreviewPage } from '#/kit/pdf/pages';
import { formatDateDdMmYyyy } from '#/kit/text/dates';
import { Note } from '#/kit/views/Note';
import { Problem } from '#/kit/views/Problem';
import { salePricesHoldVat } from '#/model/user';
import { copyToClipboard } from '#/platform/clipboard';
import { buildPriceListPdf } from '#/quotes/prices/buildPriceListPdf';
import {
  confirmNewPriceListLink,
  getPriceListLink,
  priceListMessage,
  renewPriceListLink,
} from '#/quotes/prices/getPriceListLink';
import { PriceRowFields } from '#/quotes/prices/PriceRowFields';
import { PriceRowSuggestions } from '#/quotes/prices/PriceRowSuggestions';
import { usePriceList } from '#/quotes/prices/usePriceList';
import IconPrint from '~icons/ic/outline-print';
import IconLink from '~icons/ic/round-link';
import IconLinkOff from '~icons/ic/round-link-off';
import styles from './ServicePriceListPage.module.css';

/** "Fiyat listesi": what customers are told that a service costs, by link and on the shop's wall. */
export function ServicePriceListPage() {
  const { repository } = useAppState();
  const business = useBusiness();
  const { close, isOpen } = usePage();
  const [isBusy, runOnce] = useBusy();
  const list = usePriceList();
  const { fiyatYururluk, fiyatAnahtari } = business;
  const withVat = salePricesHoldVat(business) ? '' : 'KDV eklenerek ';

  async function sendPriceListLink() {
    if (!(await list.save({ silent: true }))) return;
    const link = await getPriceListLink();
    if (!link || !isOpen()) return;
    const isCopied = await copyToClipboard(link);
    await openWhatsAppChat('', priceListMessage(link, business), { evenWithoutNumber: true });
    if (isCopied) showSnackMessage('Bağlantı kopyalandı.');
  }

  async function showPriceListPdf() {
    const printed = await list.save({ silent: true });
    const link = printed && (await getPriceListLink());
    if (!link || !isOpen()) return;
    void pushScreen(pdfPreviewPage, {
      title: 'Fiyat listesi',
      fileName: 'fiyat-listesi.pdf',
      build: () => buildPriceListPdf({ ...printed, link, business }),
    });
  }

  async function renewPublicListLink() {
    if ((await confirmNewPriceListLink()) && isOpen()) await runOnce(() => renewPriceListLink(fiyatAnahtari));
  }

  return (
    <UnsavedChangesGuard isDirty={() => list.isDirty}>
      <TopBar title="Fiyat listesi" />
      <PageWidthBox>
        <PageColumn>
          <Note>
            Müşteriye bağlantıyla gider; iş yerine asılan listedeki QR'dan da açılır. Fiyatları tüm vergiler
            dahil yaz. Listede olmayan çıkış ya da keşif ücreti alınamaz.
            {business.isletme && ' Tekliflerin işçiliği "İşçilik listesi"nden gelir; zammı oraya da yaz.'}
          </Note>
          {fiyatYururluk && (
            <Note>Yürürlük: {formatDateDdMmYyyy(fiyatYururluk)} (fiyat değişince bugün olur)</Note>
          )}
          <SectionHeading title="Hizmet fiyatları (KDV dahil)" />
          {list.rows.map((row) => (
            <PriceRowFields
              key={row.key}
              row={row}
              showsProblems={list.problem !== null}
              onChanged={(changes) => list.change(row.key, changes)}
              onRemoved={() => list.remove(row.key)}
            />
          ))}
          <PriceRowSuggestions rows={list.rows} onChosen={list.add} />
          <OptionRow
            kind="switch"
            label="Stoktaki parça ve malzeme fiyatları da"
            detail={`Satış fiyatı olan kartlar ${withVat}bağlantıdaki listede çıkar (yedek parça fiyat listesi).`}
            on={list.withStock}
            onChanged={list.setWithStock}
          />
          <Problem>{list.problem}</Problem>
          <Button variant="contained" onClick={async () => (await list.save()) && close()}>
            Kaydet
          </Button>
          <div className={styles.outward}>
            <Button
              variant="outlined"
              startIcon={<IconLink />}
              disabled={isBusy}
              onClick={() => runOnce(sendPriceListLink)}
            >
              Bağlantıyı gönder
            </Button>
            <Button
              variant="outlined"
              startIcon={<IconPrint />}
              disabled={isBusy}
              onClick={() => runOnce(showPriceListPdf)}
            >
              Asılacak liste
            </Button>
          </div>
          {!repository.isEmployee && fiyatAnahtari && (
            <Button startIcon={<IconLinkOff />} disabled={isBusy} onClick={renewPublicListLink}>
              Bağlantıyı yenile (eskisi açılmaz)
            </Button>
          )}
        </PageColumn>
      </PageWidthBox>
    </UnsavedChangesGuard>
  );
}
