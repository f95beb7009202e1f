import Chip from '@mui/material/Chip';
import MenuItem from '@mui/material/MenuItem';
import TextField from '@mui/material/TextField';
import { useMemo } from 'react';
import { useAppState } from '#/account/appState';
import { useQuery } from '#/account/useQuery';
import { watchSuppliers } from '#/data/purchaseQueries';
import { useLive } from '#/data/useLive';
import { SingleChoice } from '#/kit/controls/SingleChoice';
import { SectionHeading } from '#/kit/frames/SectionHeading';
import { type StockCardRecord, stockCardKinds } from '#/model/stockCard';
import type { ProductEditor } from '#/stock/card/useProductEditor';
import { vatChoices } from '#/stock/vatChoices';
import styles from './ProductEditor.module.css';

/** Those already in use, so that one thing isn't called by two names. */
function categorySuggestions(cards: readonly Pick<StockCardRecord, 'kategori'>[]): string[] {
  const categories = new Set<string>();
  for (const { kategori } of cards) {
    if (kategori.trim()) categories.add(kategori.trim());
    if (categories.size === 8) break;
  }
  return [...categories];
}

/** What the list is sorted out by, and where the product is bought. */
export function ProductDetails({ editor }: { editor: ProductEditor }) {
  const { form, edit, pricesHidden } = editor;
  const { activeStockCards } = useAppState();
  const cards = useLive(activeStockCards);
  const suggestions = useMemo(() => categorySuggestions(cards ?? []), [cards]);
  return (
    <>
      <div className={styles.longPair}>
        <TextField
          label="Stok kodu (isteğe bağlı)"
          placeholder="Örn. KMB-0012"
          autoComplete="off"
          value={form.kod}
          onChange={({ target }) => edit({ kod: target.value })}
          slotProps={{ htmlInput: { autoCapitalize: 'characters', spellCheck: false } }}
        />
        <TextField
          label="Kategori (isteğe bağlı)"
          autoComplete="off"
          value={form.kategori}
          onChange={({ target }) => edit({ kategori: target.value })}
          slotProps={{ htmlInput: { autoCapitalize: 'sentences' } }}
        />
      </div>
      {suggestions.length > 0 && (
        <div className={styles.suggestions}>
          {suggestions.map((kategori) => (
            <Chip key={kategori} label={kategori} onClick={() => edit({ kategori })} />
          ))}
        </div>
      )}
      <SectionHeading title="Tür" />
      <SingleChoice
        label="Tür"
        options={stockCardKinds}
        value={form.kartTuru}
        onChosen={(kartTuru) => edit({ kartTuru })}
      />
      {!pricesHidden && (
        <>
          <SectionHeading title="KDV" />
          <SingleChoice label="KDV" options={vatChoices} value={form.kdv} onChosen={(kdv) => edit({ kdv })} />
        </>
      )}
      <SupplierFields editor={editor} />
    </>
  );
}

function SupplierFields({ editor: { form, edit } }: { editor: ProductEditor }) {
  const { value: suppliers = [] } = useQuery(watchSuppliers);
  if (suppliers.length === 0) return null;
  const isKnown = suppliers.some(({ id }) => id === form.tedarikciId);
  return (
    <div className={styles.longPair}>
      <TextField
        select
        label="Ana toptancı (isteğe bağlı)"
        value={isKnown ? form.tedarikciId : ''}
        onChange={({ target }) => edit({ tedarikciId: target.value })}
      >
        <MenuItem value="">Yok</MenuItem>
        {suppliers.map(({ id, ad }) => (
          <MenuItem key={id} value={id}>
            {ad}
          </MenuItem>
        ))}
      </TextField>
      <TextField
        label="Toptancının ürün kodu"
        autoComplete="off"
        value={form.tedarikciKodu}
        onChange={({ target }) => edit({ tedarikciKodu: target.value })}
        slotProps={{ htmlInput: { spellCheck: false } }}
      />
    </div>
  );
}
