import { useTrades } from '#/account/useTrades';
import { AmountField } from '#/kit/controls/AmountField';
import { OptionRow } from '#/kit/controls/OptionRow';
import { SingleChoice } from '#/kit/controls/SingleChoice';
import { formatLira } from '#/kit/text/money';
import { toUpperTr } from '#/kit/text/turkish';
import { tradeExampleTexts } from '#/model/serviceCategories/lookups';
import { unitCostFromPackage } from '#/stock/card/productForm';
import type { ProductEditor } from '#/stock/card/useProductEditor';
import { QuantityField } from '#/stock/QuantityField';
import styles from './ProductEditor.module.css';

const packages = ['tüp', 'kutu', 'rulo', 'koli', 'top', 'bidon'];

/** Bought by the box, used by the piece. */
export function PackageFields({ editor }: { editor: ProductEditor }) {
  const { card, form, edit, pricesHidden } = editor;
  const { inPackages, paketAdi, birim } = form;
  const hint = tradeExampleTexts(useTrades()).unitHint || "vidayı 100'lük kutuyla alıp adetle satarsın.";
  const unitCost = unitCostFromPackage(form, card);
  return (
    <>
      <OptionRow
        kind="switch"
        label="Toplu alıyorum (tüp, kutu, rulo)"
        detail={`Ör. ${hint}`}
        on={inPackages}
        onChanged={(on) => edit({ inPackages: on })}
      />
      {inPackages && (
        <>
          <SingleChoice
            label="Nasıl alınıyor"
            options={packages}
            value={paketAdi}
            onChosen={(chosen) => edit({ paketAdi: chosen })}
          />
          <div className={styles.pair}>
            <QuantityField
              label={`1 ${paketAdi} kaç ${birim}?`}
              unit={birim}
              value={form.paketMiktari}
              onChange={(paketMiktari) => edit({ paketMiktari })}
            />
            {!pricesHidden && (
              <AmountField
                label={`${toUpperTr(paketAdi.charAt(0))}${paketAdi.slice(1)} alış fiyatı`}
                value={form.paketFiyati}
                onChange={(paketFiyati) => edit({ paketFiyati })}
              />
            )}
          </div>
          {unitCost > 0 && !pricesHidden && (
            <p className={styles.unitCost}>
              {birim} maliyeti: {formatLira(unitCost)}
            </p>
          )}
        </>
      )}
    </>
  );
}
