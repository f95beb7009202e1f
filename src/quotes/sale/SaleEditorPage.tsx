import Button from '@mui/material/Button';
import { useState } from 'react';
import { useAppState, useBusiness, useCurrentUser } from '#/account/appState';
import { asItStands } from '#/data/asItStands';
import { quoteAsOfNow } from '#/data/quoteQueries';
import { useBusy } from '#/kit/controls/useBusy';
import { confirmAction } from '#/kit/dialogs/confirmAction';
import { PageSubject } from '#/kit/frames/PageSubject';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { SectionHeading } from '#/kit/frames/SectionHeading';
import { TopBar } from '#/kit/frames/TopBar';
import { useLeaveGuard } from '#/kit/pages/useLeaveGuard';
import { usePage } from '#/kit/pages/usePage';
import { formatLira } from '#/kit/text/money';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { BottomActionBar } from '#/kit/views/BottomActionBar';
import { EditableRow } from '#/kit/views/EditableRow';
import { Note } from '#/kit/views/Note';
import { Problem } from '#/kit/views/Problem';
import { customerDisplayName } from '#/model/customer';
import { lineAmount } from '#/model/lineItem';
import { type QuoteRecord, quoteNetTotal, quoteNumberLabel } from '#/model/quote';
import { stockAvailabilityText } from '#/model/stockLevel';
import type { RetailSaleProps } from '#/quotes/pages';
import { salesNeedNoApproval } from '#/quotes/retail/retailSale';
import { saveRetailSale } from '#/quotes/retail/saveRetailSale';
import { saleLinesDiffer, saleLineText } from '#/quotes/sale/saleStock';
import { saveAcceptedSaleEdit } from '#/quotes/sale/saveAcceptedSaleEdit';
import { useSaleLines } from '#/quotes/sale/useSaleLines';
import IconSale from '~icons/ic/outline-point-of-sale';
import IconAdd from '~icons/ic/round-add';
import styles from './SaleEditorPage.module.css';

/** What saving other goods leads to. */
function saleSaveHint(sale: QuoteRecord | undefined, needsNoApproval: boolean): string | undefined {
  if (!sale) return undefined;
  if (sale.durum !== 'kabul') return needsNoApproval ? undefined : 'Kaydedince onay yeniden sorulur.';
  const delivery = 'Kaydedince depo yeni listeyle teslim eder.';
  return needsNoApproval ? delivery : `${delivery} Tutar onay sınırını aşarsa satış yeniden onaya gider.`;
}

/** "Satış yap": goods over the counter, handed over by the depot, paid or not. */
export function SaleEditorPage({ customer, sale }: RetailSaleProps) {
  const { repository } = useAppState();
  const seller = { person: useCurrentUser(), business: useBusiness() };
  const page = usePage();
  const [recorded] = useState(sale?.malzemeler ?? []);
  const goods = useSaleLines(recorded);
  const { lines } = goods;
  const [isSaving, runOnce] = useBusy();
  const isEditingAcceptedSale = sale?.durum === 'kabul';
  const saleDiscount = sale?.indirim ?? 0;

  useLeaveGuard({
    holds: () => isSaving || saleLinesDiffer(recorded, lines),
    async refused() {
      if (isSaving) return;
      const leaves = await confirmAction({
        title: 'Satış kaydedilmedi. Çıkılsın mı?',
        text: sale ? 'Ürünlerde yaptığın değişiklik silinir.' : 'Eklediğin ürünler silinir.',
        yes: 'Çık',
      });
      if (leaves && page.isOpen()) page.close();
    },
  });

  async function save() {
    goods.setProblem(null);
    // Goods are saved as one list: a colleague's would be gone.
    const hasChanged = ({ durum, malzemeler }: QuoteRecord) =>
      durum !== sale?.durum || saleLinesDiffer(recorded, malzemeler)
        ? 'Satış bu arada değişti; kaydedilmedi. Son hâline bakıp yeniden dene.'
        : null;
    if (sale && !(await asItStands(quoteAsOfNow(repository, sale.id), hasChanged))) return;
    goods.setProblem(
      sale && isEditingAcceptedSale
        ? await saveAcceptedSaleEdit(sale, lines, page)
        : await saveRetailSale(repository, { customer, lines, page, ...(sale && { sale }) }),
    );
  }

  function statusText() {
    if (isSaving) return isEditingAcceptedSale ? 'Kaydediliyor…' : 'Onay kontrol ediliyor…';
    return saleSaveHint(sale, salesNeedNoApproval(seller));
  }

  return (
    <>
      <TopBar title={sale ? `Satışı düzenle · ${quoteNumberLabel(sale)}` : 'Satış yap'} />
      <PageWidthBox>
        <div className={styles.sale} inert={isSaving}>
          <PageSubject>{customerDisplayName(customer)}</PageSubject>
          <Note>
            Perakende satış: iş açılmaz. Satışı kaydedince ürünleri depo müşteriye teslim eder, ödeme sonraya
            kalsa da; teslimde stoktan düşer.
          </Note>
          <SectionHeading
            title={`Ürünler (${lines.length})`}
            trailing={
              <Button startIcon={<IconAdd />} onClick={goods.add}>
                Stoktan ekle
              </Button>
            }
          />
          {lines.length === 0 && <Note>Stoktan ürün ekle. Fiyat stoktaki satış fiyatıdır.</Note>}
          <ul className={styles.lines}>
            {lines.map((line, place) => {
              const card = goods.cardOf(line.stokId);
              return (
                <EditableRow
                  key={place}
                  title={line.ad}
                  subtitle={joinNonBlankWithDot([
                    saleLineText(line),
                    card ? stockAvailabilityText(card) : '',
                  ])}
                  amount={formatLira(lineAmount(line))}
                  removeLabel="Çıkar"
                  onEdit={() => goods.changeQuantity(place)}
                  onRemove={() => goods.remove(place)}
                />
              );
            })}
          </ul>
          <Problem>{goods.problem}</Problem>
        </div>
      </PageWidthBox>
      <BottomActionBar
        totalText={formatLira(quoteNetTotal({ malzemeler: lines, iscilik: 0, indirim: saleDiscount }))}
        totalDetail={saleDiscount > 0 ? `İndirim −${formatLira(saleDiscount)}` : undefined}
        statusText={statusText()}
        primaryLabel="Satışı kaydet"
        primaryIcon={IconSale}
        onPrimary={() => runOnce(save)}
        busy={isSaving}
      />
    </>
  );
}
