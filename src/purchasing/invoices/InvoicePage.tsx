import Button from '@mui/material/Button';
import { EMPTY } from 'rxjs';
import { useAppState, useBusiness, useRights } from '#/account/appState';
import { useQuery } from '#/account/useQuery';
import { watchPurchaseInvoice, watchPurchases } from '#/data/purchaseQueries';
import { useWatch } from '#/data/useWatch';
import { useBusy } from '#/kit/controls/useBusy';
import { Card } from '#/kit/frames/Card';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { TopBar } from '#/kit/frames/TopBar';
import { formatDateLong, formatDayMonth } from '#/kit/text/dates';
import { formatLira } from '#/kit/text/money';
import { formatQuantityWithUnit } from '#/kit/text/numbers';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { EmptyState } from '#/kit/views/EmptyState';
import { LoadingView } from '#/kit/views/LoadingView';
import { ReadErrorView } from '#/kit/views/ReadErrorView';
import { StatusNote } from '#/kit/views/StatusNote';
import { cancellationLine } from '#/model/cancellation';
import type { PurchaseRecord } from '#/model/purchase';
import { invoiceLineTotal, type PurchaseInvoiceRecord } from '#/model/purchaseInvoice';
import { formatUnitPrice, invoiceLineUnitPrice, invoiceSums } from '#/purchasing/invoices/invoiceSums';
import {
  invoiceFileKindLabel,
  invoiceShortfallText,
  invoiceState,
  purchaseReceiptDamageLines,
} from '#/purchasing/invoices/invoiceTexts';
import { openInvoiceFile } from '#/purchasing/invoices/openInvoiceFile';
import IconOpen from '~icons/ic/round-open-in-new';
import IconSearchOff from '~icons/ic/round-search-off';
import styles from './InvoicePage.module.css';

export function InvoicePage({ invoiceId }: { invoiceId: string }) {
  const { repository } = useAppState();
  const { isletme } = useBusiness();
  const { value: invoice, error, retry } = useQuery(watchPurchaseInvoice, invoiceId);
  const purchases = useWatch(() => (isletme ? watchPurchases(repository) : EMPTY), [repository, isletme]);
  return (
    <>
      <TopBar title={invoice?.faturaNo ? `Fatura ${invoice.faturaNo}` : 'Alış faturası'} />
      {error ? (
        <ReadErrorView title="Fatura açılamadı" onRetry={retry} />
      ) : invoice ? (
        <PageWidthBox>
          <Invoice invoice={invoice} order={purchases.value?.find(({ id }) => id === invoice.siparisId)} />
        </PageWidthBox>
      ) : invoice === null ? (
        <EmptyState icon={IconSearchOff} message="Kayıt bulunamadı." />
      ) : (
        <LoadingView />
      )}
    </>
  );
}

interface InvoiceProps {
  invoice: PurchaseInvoiceRecord;
  order: PurchaseRecord | undefined;
}

function Invoice({ invoice, order }: InvoiceProps) {
  const { eksikler, eksikTutar, kabulNotu, siparisFarklari, iptal } = invoice;
  return (
    <div className={styles.body}>
      <InvoiceHead invoice={invoice} />
      <InvoiceLines invoice={invoice} />
      {!iptal && eksikler.length > 0 && (
        <Card title="Eksik gelen">
          {eksikler.map((one, index) => (
            <p key={`${one.ad} ${index}`}>{invoiceShortfallText(one)}</p>
          ))}
          {eksikTutar > 0 && (
            <>
              <p className={styles.warning}>{`${formatLira(eksikTutar)} mal gelmedi; bu kısmı ödeme.`}</p>
              <p className={styles.muted}>
                Borçtan düşmek için toptancının sayfasında "Alış"a iade olarak yaz.
              </p>
            </>
          )}
        </Card>
      )}
      {kabulNotu.trim() && (
        <Card title="Mal kabul notu">
          <p>{kabulNotu.trim()}</p>
        </Card>
      )}
      {!iptal && (order || siparisFarklari.length > 0) && (
        <OrderDifferences differences={siparisFarklari} order={order} />
      )}
      <InvoiceFile invoice={invoice} />
    </div>
  );
}

function InvoiceHead({ invoice }: { invoice: PurchaseInvoiceRecord }) {
  const { tedarikciAd, tarih, faturaNo, giren, durum, alanAd, alinmaTarihi, iptal } = invoice;
  const { label, tone } = invoiceState(invoice);
  const received = alinmaTarihi ? formatDayMonth(alinmaTarihi) : '';
  return (
    <Card>
      <div className={styles.head}>
        <h2>{tedarikciAd || 'Toptancı'}</h2>
        <StatusNote tone={tone}>{label}</StatusNote>
      </div>
      <p className={styles.muted}>
        {joinNonBlankWithDot([
          formatDateLong(tarih),
          faturaNo && `no ${faturaNo}`,
          giren && `giren ${giren}`,
        ])}
      </p>
      {iptal && <p className={styles.muted}>{cancellationLine(iptal)}</p>}
      {!iptal && durum === 'alindi' && alanAd && (
        <p className={styles.muted}>{joinNonBlankWithDot([`Teslim alan ${alanAd}`, received])}</p>
      )}
    </Card>
  );
}

function InvoiceLines({ invoice }: { invoice: PurchaseInvoiceRecord }) {
  const { kalemler, kdvToplam, genelToplam, iptal } = invoice;
  return (
    <Card title={`Kalemler (${kalemler.length})`}>
      <ul className={styles.lines}>
        {kalemler.map((line, index) => (
          <li key={`${line.stokId} ${index}`}>
            <span>
              <b>{line.ad}</b>
              <small>
                {`${formatQuantityWithUnit(line.birim, line.miktar)} × ${formatUnitPrice(invoiceLineUnitPrice(line))} · KDV %${line.kdvOrani}`}
              </small>
            </span>
            <b>{formatLira(invoiceLineTotal(line))}</b>
          </li>
        ))}
      </ul>
      <dl className={styles.sums}>
        <dt>Ara toplam</dt>
        <dd>{formatLira(invoiceSums(kalemler).net)}</dd>
        <dt>KDV</dt>
        <dd>{formatLira(kdvToplam)}</dd>
        <dt className={styles.grand}>Genel toplam</dt>
        <dd className={styles.grand}>{formatLira(genelToplam)}</dd>
      </dl>
      {!iptal && (
        <p className={styles.muted}>
          Yanlış girildiyse toptancının sayfasında bu alışı iptal et, sonra faturayı yeniden gir.
        </p>
      )}
    </Card>
  );
}

function OrderDifferences({
  differences,
  order,
}: {
  differences: readonly string[];
  order: PurchaseRecord | undefined;
}) {
  return (
    <Card title="Siparişle farkı">
      {order && <p>{`Sipariş ${order.siparisNo}`.trim()}</p>}
      {differences.length === 0 && <p>Siparişle fark yok.</p>}
      {differences.map((difference) => (
        <p key={difference}>{`• ${difference}`}</p>
      ))}
      {order &&
        purchaseReceiptDamageLines(order).map((line, index) => (
          <p key={`${line} ${index}`} className={styles.muted}>{`• ${line}`}</p>
        ))}
    </Card>
  );
}

function InvoiceFile({ invoice: { id, dosya } }: { invoice: PurchaseInvoiceRecord }) {
  const { usesCashDesk } = useRights();
  const [isOpening, runOnce] = useBusy();
  const kind = invoiceFileKindLabel(dosya);
  if (!dosya) {
    return (
      <Card title="Fatura dosyası">
        <p>Dosya yok; fatura elle girildi.</p>
      </Card>
    );
  }
  return (
    <Card title="Fatura dosyası">
      <p>{`Okutulan dosya (${kind}) kayıtla birlikte saklandı.`}</p>
      {usesCashDesk && (
        <div className={styles.file}>
          <Button
            startIcon={<IconOpen />}
            loading={isOpening}
            loadingPosition="start"
            onClick={() => runOnce(() => openInvoiceFile(id))}
          >
            {isOpening ? 'Açılıyor…' : `Dosyayı aç (${kind})`}
          </Button>
          <small className={styles.muted}>Bağlantı 10 dakika geçerli.</small>
        </div>
      )}
    </Card>
  );
}
