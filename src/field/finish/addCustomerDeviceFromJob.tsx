/*
 * Asks for one installed device in a dialog and resolves with it. All the fields write into a
 * single device object, which is closed over only when it has a name; leaving the dialog closes
 * without a value. The same object decides whether there are unsaved changes to guard.
 */
import Button from '@mui/material/Button';
import InputAdornment from '@mui/material/InputAdornment';
import TextField from '@mui/material/TextField';
import { useState } from 'react';
import { useAppState, useBusiness } from '#/account/appState';
import { useLive } from '#/data/useLive';
import {
  type InstalledDevice,
  installedDeviceText,
  isNamed,
  newInstalledDevice,
  withTrade,
} from '#/field/finish/installedDevice';
import { DialogColumn } from '#/kit/dialogs/DialogColumn';
import { FormDialog } from '#/kit/dialogs/FormDialog';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { openDialog } from '#/kit/pages/pageStack';
import { UnsavedChangesGuard } from '#/kit/pages/UnsavedChangesGuard';
import { scanCode } from '#/kit/scanner/scanCode';
import { professionsOfBusiness } from '#/model/profession';
import styles from './addCustomerDeviceFromJob.module.css';

/** A device that was installed on this visit. Undefined when the dialog was left. */
export const addCustomerDeviceFromJob = (): Promise<InstalledDevice | undefined> =>
  openDialog(InstalledDeviceDialog, {});

/**
 * The parts of a device that are edited as text, the two warranties included. It limits field() to
 * keys whose value a text field can show.
 */
type Typed = 'tur' | 'marka' | 'model' | 'seriNo' | 'ureticiGaranti' | 'iscilikGarantisi';

function InstalledDeviceDialog({ close }: { close: (device?: InstalledDevice) => void }) {
  const [device, setDevice] = useState(newInstalledDevice);
  const trades = professionsOfBusiness(useLive(useAppState().professions), useBusiness());
  // Merges into the state as it is at that moment, not as it was rendered. Scanning takes a while,
  // and its late result must not undo what another field received meanwhile.
  const type = (changes: Partial<InstalledDevice>) => setDevice((before) => ({ ...before, ...changes }));
  // Gives a text field its value and its way back into the state: typing "kombi" into field('tur')
  // calls type({ tur: 'kombi' }) and leaves the other parts alone.
  const field = (key: Typed) => ({
    value: device[key],
    autoComplete: 'off',
    onChange: ({ target }: { target: { value: string } }) => type({ [key]: target.value }),
  });
  // Shared by both warranty fields. The input mode only suggests a number keyboard; the value
  // stays text and isn't checked here.
  const months = {
    htmlInput: { inputMode: 'numeric' as const },
    input: { endAdornment: <InputAdornment position="end">ay</InputAdornment> },
  };

  // A code replaces the whole serial number. When scanning ends without one, the typed number
  // stays.
  async function scan() {
    const code = await scanCode();
    if (code) type({ seriNo: code });
  }
  // What was typed stays when its name is still missing.
  const add = () =>
    isNamed(device)
      ? close(withTrade(device, trades))
      : showSnackMessage('Cihazın adını ya da markasını yaz.');

  // Cancelling calls close without an argument, so that the caller gets undefined and no
  // half-filled device.
  return (
    <FormDialog title="Takılan cihaz" onSubmit={add} submitLabel="Ekle" onCancel={() => close()}>
      <UnsavedChangesGuard isDirty={() => installedDeviceText(device) !== ''} />
      <DialogColumn>
        <TextField
          label="Cihaz (ör. kombi, kamera kaydedici)"
          autoFocus
          {...field('tur')}
          slotProps={{ htmlInput: { autoCapitalize: 'sentences' } }}
        />
        <TextField label="Marka" {...field('marka')} slotProps={{ htmlInput: { autoCapitalize: 'words' } }} />
        <TextField label="Model" {...field('model')} slotProps={{ htmlInput: { autoCapitalize: 'none' } }} />
        <TextField
          label="Seri no"
          {...field('seriNo')}
          slotProps={{
            htmlInput: { autoCapitalize: 'none' },
            input: {
              endAdornment: (
                <InputAdornment position="end">
                  <Button onClick={scan}>Okut</Button>
                </InputAdornment>
              ),
            },
          }}
        />
        <div className={styles.warranties}>
          <TextField label="Üretici garantisi" {...field('ureticiGaranti')} slotProps={months} />
          <TextField label="İşçilik garantisi" {...field('iscilikGarantisi')} slotProps={months} />
        </div>
      </DialogColumn>
    </FormDialog>
  );
}
