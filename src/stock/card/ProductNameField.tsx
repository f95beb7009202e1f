import TextField from '@mui/material/TextField';
import { useTrades } from '#/account/useTrades';
import { tradeExampleTexts } from '#/model/serviceCategories/lookups';
import type { ProductEditor } from '#/stock/card/useProductEditor';

interface ProductNameFieldProps {
  editor: ProductEditor;
  /** Instead of what the trade uses. */
  example?: string;
}

export function ProductNameField({ editor: { card, form, edit }, example }: ProductNameFieldProps) {
  const { materials } = tradeExampleTexts(useTrades());
  return (
    <TextField
      label="Ürün adı"
      placeholder={`Örn. ${example ?? materials}`}
      autoComplete="off"
      autoFocus={!card}
      value={form.ad}
      onChange={({ target }) => edit({ ad: target.value })}
      slotProps={{ htmlInput: { autoCapitalize: 'sentences' } }}
    />
  );
}
