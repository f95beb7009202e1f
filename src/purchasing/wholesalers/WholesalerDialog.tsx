import Button from '@mui/material/Button';
import TextField from '@mui/material/TextField';
import { useState } from 'react';
import { goToNextField } from '#/kit/controls/goToNextField';
import { DialogFrame } from '#/kit/dialogs/DialogFrame';
import { normalizePhoneForWhatsApp } from '#/kit/text/phones';
import type { SupplierRecord } from '#/model/supplier';
import styles from './dialogFields.module.css';

export type WholesalerForm = Pick<SupplierRecord, 'ad' | 'tel' | 'adres' | 'not'>;

interface WholesalerDialogProps {
  /** Without one, a new wholesaler is added: his name and number are enough for that. */
  supplier?: SupplierRecord;
  close: (form?: WholesalerForm) => void;
}

export function WholesalerDialog({ supplier, close }: WholesalerDialogProps) {
  const [form, setForm] = useState<WholesalerForm>(supplier ?? { ad: '', tel: '', adres: '', not: '' });
  const [problem, setProblem] = useState('');
  const edit = (typed: Partial<WholesalerForm>) => setForm((before) => ({ ...before, ...typed }));
  const hasName = form.ad.trim() !== '';

  function save() {
    const isWrong = form.tel.trim() !== '' && normalizePhoneForWhatsApp(form.tel) === null;
    if (isWrong) setProblem('Numara eksik ya da hatalı (örn. 0532 123 45 67).');
    else if (hasName) close(form);
  }

  return (
    <DialogFrame
      title={supplier ? 'Toptancıyı düzenle' : 'Toptancı ekle'}
      onSubmit={save}
      actions={
        <>
          <Button onClick={() => close()}>Vazgeç</Button>
          <Button type="submit" variant="contained" disabled={!hasName}>
            Kaydet
          </Button>
        </>
      }
    >
      {/* biome-ignore lint/a11y/noStaticElementInteractions: the fields inside are what takes the keys */}
      <div className={styles.fields} onKeyDown={goToNextField}>
        <TextField
          label="Ad"
          autoFocus
          autoComplete="off"
          value={form.ad}
          onChange={({ target }) => edit({ ad: target.value })}
          slotProps={{ htmlInput: { autoCapitalize: 'words' } }}
        />
        <TextField
          label="Telefon (isteğe bağlı)"
          placeholder="0532 123 45 67"
          type="tel"
          autoComplete="off"
          value={form.tel}
          error={problem !== ''}
          helperText={problem}
          onChange={({ target }) => {
            setProblem('');
            edit({ tel: target.value });
          }}
        />
        {supplier && (
          <>
            <TextField
              label="Adres (isteğe bağlı)"
              placeholder="Örn. Ostim, Ankara"
              autoComplete="off"
              value={form.adres}
              onChange={({ target }) => edit({ adres: target.value })}
              slotProps={{ htmlInput: { autoCapitalize: 'words' } }}
            />
            <TextField
              label="Not (isteğe bağlı)"
              autoComplete="off"
              value={form.not}
              onChange={({ target }) => edit({ not: target.value })}
              slotProps={{ htmlInput: { autoCapitalize: 'sentences' } }}
            />
          </>
        )}
      </div>
    </DialogFrame>
  );
}
