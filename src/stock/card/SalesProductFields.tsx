import TextField from '@mui/material/TextField';
import { useTrades } from '#/account/useTrades';
import { AmountField } from '#/kit/controls/AmountField';
import { Note } from '#/kit/views/Note';
import { tradeExampleTexts } from '#/model/serviceCategories/lookups';
import { ProductNameField } from '#/stock/card/ProductNameField';
import { UnitChoice } from '#/stock/card/UnitChoice';
import type { ProductEditor } from '#/stock/card/useProductEditor';
import { PriceHistoryCard } from '#/stock/PriceHistoryCard';
import styles from './ProductEditor.module.css';

/** For a salesperson's own products: what he offers, and at which price he did so before. */
export function SalesProductFields({ editor }: { editor: ProductEditor }) {
  const { card, form, edit } = editor;
  const { brand, model } = tradeExampleTexts(useTrades());
  return (
    <>
      <ProductNameField editor={editor} example="Cihaz, yedek parça, montaj" />
      <div className={styles.pair}>
        <TextField
          label="Marka"
          placeholder={brand && `Örn. ${brand}`}
          autoComplete="off"
          value={form.marka}
          onChange={({ target }) => edit({ marka: target.value })}
          slotProps={{ htmlInput: { autoCapitalize: 'words' } }}
        />
        <TextField
          label="Model"
          placeholder={model && `Örn. ${model}`}
          autoComplete="off"
          value={form.model}
          onChange={({ target }) => edit({ model: target.value })}
          slotProps={{ htmlInput: { autoCapitalize: 'none' } }}
        />
      </div>
      <UnitChoice editor={editor} />
      <div className={styles.pair}>
        <AmountField
          label="Son alış fiyatı"
          value={form.alisFiyati}
          onChange={(alisFiyati) => edit({ alisFiyati })}
          hint="İsteğe bağlı"
        />
        <AmountField
          label="Son satış fiyatı"
          value={form.satisFiyati}
          onChange={(satisFiyati) => edit({ satisFiyati })}
          hint="İsteğe bağlı"
        />
      </div>
      <Note>
        Stok/adet tutulmaz. Fiyat boş kalabilir: teklif verdikçe son alış ve satış fiyatı buraya otomatik
        yazılır, bir sonraki teklif bu fiyatla açılır. Alış müşteriye görünmez.
      </Note>
      {card && <PriceHistoryCard card={card} />}
    </>
  );
}
