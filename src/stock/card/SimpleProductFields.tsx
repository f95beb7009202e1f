import { useState } from 'react';
import { AmountField } from '#/kit/controls/AmountField';
import { FoldOut } from '#/kit/views/FoldOut';
import { Note } from '#/kit/views/Note';
import { usualVatRate } from '#/model/vat';
import { BarcodeField } from '#/stock/card/BarcodeField';
import { PackageFields } from '#/stock/card/PackageFields';
import { ProductDetails } from '#/stock/card/ProductDetails';
import { ProductNameField } from '#/stock/card/ProductNameField';
import type { ProductForm } from '#/stock/card/productForm';
import { UnitChoice } from '#/stock/card/UnitChoice';
import type { ProductEditor } from '#/stock/card/useProductEditor';
import { QuantityField } from '#/stock/QuantityField';
import styles from './ProductEditor.module.css';

/** For whoever works alone: name, price and quantity first, the rest for whoever wants it. */
export function SimpleProductFields({ editor }: { editor: ProductEditor }) {
  const { form, edit, isCounted } = editor;
  const [startsOpen] = useState(() => hasOptionalCardDetails(form));
  return (
    <>
      <ProductNameField editor={editor} />
      <UnitChoice editor={editor} />
      <div className={styles.pair}>
        <AmountField
          label="Satış fiyatı"
          value={form.satisFiyati}
          onChange={(satisFiyati) => edit({ satisFiyati })}
        />
        {isCounted && (
          <QuantityField
            label="Stokta"
            unit={form.birim}
            value={form.miktar}
            onChange={(miktar) => edit({ miktar })}
          />
        )}
      </div>
      <FoldOut
        className={styles.more}
        startsOpen={startsOpen}
        title={
          <span>
            <b>Daha fazla</b>
            <small>Barkod, alış fiyatı, uyarı sınırı, stok kodu, kategori, KDV, toptancı</small>
          </span>
        }
      >
        <div className={styles.moreFields}>
          <BarcodeField editor={editor} />
          <div className={styles.pair}>
            {!form.inPackages && (
              <AmountField
                label={`Alış fiyatı (${form.birim})`}
                value={form.alisFiyati}
                onChange={(alisFiyati) => edit({ alisFiyati })}
                hint="KDV dahil"
              />
            )}
            {isCounted && (
              <QuantityField
                label="Uyarı sınırı"
                unit={form.birim}
                value={form.kritik}
                onChange={(kritik) => edit({ kritik })}
              />
            )}
          </div>
          <ProductDetails editor={editor} />
          <PackageFields editor={editor} />
        </div>
      </FoldOut>
      <Note>Satış fiyatı işe ve teklife malzeme eklerken hazır gelir.</Note>
    </>
  );
}

const hasOptionalCardDetails = (form: ProductForm) =>
  [
    form.barkod,
    form.alisFiyati,
    form.kritik,
    form.hedefMiktar,
    form.kod,
    form.kategori,
    form.tedarikciKodu,
    form.tedarikciId,
  ].some((text) => text !== '') ||
  form.inPackages ||
  form.kartTuru !== 'ticari' ||
  form.kdv !== usualVatRate;
