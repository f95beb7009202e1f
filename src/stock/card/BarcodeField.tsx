import TextField from '@mui/material/TextField';
import { IconAction } from '#/kit/controls/IconAction';
import { scanCode } from '#/kit/scanner/scanCode';
import type { ProductEditor } from '#/stock/card/useProductEditor';
import IconScanner from '~icons/ic/round-qr-code-scanner';

export function BarcodeField({ editor: { form, edit } }: { editor: ProductEditor }) {
  async function scan() {
    const barkod = await scanCode();
    if (barkod) edit({ barkod });
  }
  return (
    <TextField
      label="Barkod (isteğe bağlı)"
      autoComplete="off"
      value={form.barkod}
      onChange={({ target }) => edit({ barkod: target.value })}
      slotProps={{
        input: { endAdornment: <IconAction label="Barkod okut" icon={IconScanner} onClick={scan} /> },
      }}
    />
  );
}
