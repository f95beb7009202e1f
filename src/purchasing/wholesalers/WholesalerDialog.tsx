/*
 * Edits the name, phone, address and note of a new or existing wholesaler and hands them back
 * through close; storing them is up to the caller. All fields share one form object, into which
 * each input merges its own part. A name is required before the form can be submitted, while the
 * phone is checked on saving. A name that is already recorded brings a hint but doesn't prevent
 * saving.
 */
import TextField from '@mui/material/TextField';
import { useState } from 'react';
import { DialogColumn } from '#/kit/dialogs/DialogColumn';
import { FormDialog } from '#/kit/dialogs/FormDialog';
import { normalizePhoneForWhatsApp, validatePhoneTr } from '#/kit/text/phones';
import type { SupplierRecord } from '#/model/supplier';
import { matchesReadWholesaler } from '#/purchasing/invoices/earlierInvoice';

type WholesalerForm = Pick<SupplierRecord, 'ad' | 'tel' | 'adres' | 'not'>;

interface WholesalerDialogProps {
  /** Without one, a new wholesaler is added: his name and number are enough for that. */
  supplier?: SupplierRecord;
  /** Who is recorded already: a second account of one wholesaler would split what is owed. */
  known?: readonly SupplierRecord[];
  close: (form?: WholesalerForm) => void;
}

export function WholesalerDialog({ supplier, known = [], close }: WholesalerDialogProps) {
  // When editing, the whole record becomes the state, so at run time close also hands back its
  // other fields, such as the id. editWholesaler lays the form over that same record, so these
  // change nothing.
  const [form, setForm] = useState<WholesalerForm>(supplier ?? { ad: '', tel: '', adres: '', not: '' });
  const [problem, setProblem] = useState('');
  // Merges into the latest state rather than the one of this render, so two edits in quick
  // succession both survive.
  const edit = (typed: Partial<WholesalerForm>) => setForm((before) => ({ ...before, ...typed }));
  const hasName = form.ad.trim() !== '';
  // Only addWholesaler passes known. When editing, the list is empty, so a wholesaler isn't
  // reported as his own twin.
  const twin = known.find((one) => matchesReadWholesaler(one, form.ad, ''));

  function save() {
    // Wrong only if both checks turn the number down: it can't be normalized for WhatsApp and the
    // Turkish check has a complaint. One of them accepting it is enough.
    const isWrong = normalizePhoneForWhatsApp(form.tel) === null && validatePhoneTr(form.tel) !== null;
    // The name is checked here as well, so a nameless form isn't handed over even if save runs
    // while submitting is disabled.
    if (isWrong) setProblem('Numara eksik ya da hatalı (örn. 0532 123 45 67).');
    else if (hasName) close(form);
  }

  return (
    <FormDialog
      title={supplier ? 'Toptancıyı düzenle' : 'Toptancı ekle'}
      submitLabel="Kaydet"
      canSubmit={hasName}
      onSubmit={save}
      onCancel={() => close()}
    >
      <DialogColumn>
        <TextField
          label="Ad"
          autoFocus
          autoComplete="off"
          value={form.ad}
          helperText={twin && `${twin.ad} zaten kayıtlı.`}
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
      </DialogColumn>
    </FormDialog>
  );
}
