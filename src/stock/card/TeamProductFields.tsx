import { useRights } from '#/account/appState';
import { AmountField } from '#/kit/controls/AmountField';
import { formatLira } from '#/kit/text/money';
import { smallUnits } from '#/kit/text/numbers';
import { Note } from '#/kit/views/Note';
import { leastQuantity } from '#/model/materialLine';
import { offeredCostOf } from '#/model/stockCard';
import { BarcodeField } from '#/stock/card/BarcodeField';
import { PackageFields } from '#/stock/card/PackageFields';
import { ProductDetails } from '#/stock/card/ProductDetails';
import { ProductNameField } from '#/stock/card/ProductNameField';
import { StockReservationsPanel } from '#/stock/card/StockReservationsPanel';
import { UnitChoice } from '#/stock/card/UnitChoice';
import type { ProductEditor } from '#/stock/card/useProductEditor';
import { QuantityField } from '#/stock/QuantityField';
import styles from './ProductEditor.module.css';

/** For a business with staff. */
export function TeamProductFields({ editor }: { editor: ProductEditor }) {
  const { card, form, isCounted } = editor;
  const { seesCosts, managesFieldWork } = useRights();
  return (
    <>
      <ProductNameField editor={editor} />
      <BarcodeField editor={editor} />
      <UnitChoice editor={editor} />
      <ProductDetails editor={editor} />
      {isCounted && <StockFields editor={editor} />}
      <PackageFields editor={editor} />
      <PriceFields editor={editor} />
      <Note>{stockNote(form.birim)}</Note>
      {card && seesCosts && card.ortalamaMaliyet > 0 && offeredCostOf(card) === card.ortalamaMaliyet && (
        <Note>
          Ortalama maliyet: {formatLira(card.ortalamaMaliyet)}/{card.birim}. Her alışta otomatik yeniden
          hesaplanır; işe ve teklife bu maliyet gider.
        </Note>
      )}
      {card && card.rezerve > leastQuantity && managesFieldWork && <StockReservationsPanel card={card} />}
    </>
  );
}

function StockFields({ editor }: { editor: ProductEditor }) {
  const { form, edit, isQuantityLocked, accountingOnly } = editor;
  const { birim: unit } = form;
  return (
    <>
      <div className={styles.pair}>
        <QuantityField
          label="Stokta"
          unit={unit}
          value={form.miktar}
          onChange={(miktar) => edit({ miktar })}
          hint={isQuantityLocked ? 'Sayımla düzelir' : undefined}
          disabled={accountingOnly || isQuantityLocked}
        />
        <QuantityField
          label="Uyarı sınırı"
          unit={unit}
          value={form.kritik}
          onChange={(kritik) => edit({ kritik })}
        />
      </div>
      <QuantityField
        label="Satın alma hedefi (isteğe bağlı)"
        unit={unit}
        value={form.hedefMiktar}
        onChange={(hedefMiktar) => edit({ hedefMiktar })}
        hint="Uyarı sınırına inince satın alma önerisi bu miktara tamamlar; boşsa sınırın iki katına."
      />
    </>
  );
}

function PriceFields({ editor }: { editor: ProductEditor }) {
  const { form, edit, pricesHidden, awaitsPrice } = editor;
  if (pricesHidden) {
    return (
      <Note>
        Fiyatı muhasebe yazar. Yeni kart kaydedince muhasebe onayına gider; onaylanana kadar listede "Onay
        bekliyor" yazar.
      </Note>
    );
  }
  return (
    <div className={styles.pair}>
      {!form.inPackages && (
        <AmountField
          label={`Alış fiyatı (${form.birim})`}
          value={form.alisFiyati}
          onChange={(alisFiyati) => edit({ alisFiyati })}
          hint="İsteğe bağlı · KDV hariç"
        />
      )}
      <AmountField
        label={`Satış fiyatı (${form.birim})`}
        value={form.satisFiyati}
        onChange={(satisFiyati) => edit({ satisFiyati })}
        hint={awaitsPrice ? 'Onay için gerekli' : 'İsteğe bağlı'}
      />
    </div>
  );
}

function stockNote(unit: string): string {
  const small = smallUnits.get(unit)?.unit;
  const inSmallUnit = small ? `; işte ${small} ile de yazabilirsin (300 ${small} gibi)` : '';
  return `Stok uyarı sınırına inince bildirim gelir. Satış fiyatı işe ve teklife malzeme eklerken hazır gelir; alış fiyatı müşteriye görünmez${inSmallUnit}.`;
}
