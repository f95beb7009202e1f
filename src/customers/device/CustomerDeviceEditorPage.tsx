import InputAdornment from '@mui/material/InputAdornment';
import TextField from '@mui/material/TextField';
import { useRef, useState } from 'react';
import { useAppState } from '#/account/appState';
import { refuseDeleteUnlessOwner } from '#/account/refuseDeleteUnlessOwner';
import { maintenancePeriods, modelSuggestions, nextMaintenanceOf } from '#/customers/device/deviceForm';
import { deleteCustomerDevice, writeCustomerDevice } from '#/customers/device/deviceWrites';
import { TradeFields } from '#/customers/device/TradeFields';
import { useDeviceEditor } from '#/customers/device/useDeviceEditor';
import type { DeviceEditorProps } from '#/customers/pages';
import { asItStands } from '#/data/asItStands';
import { customerAsOfNow, deviceAsOfNow } from '#/data/customerQueries';
import { DateRow } from '#/kit/controls/DateRow';
import { IconAction } from '#/kit/controls/IconAction';
import { SingleChoice } from '#/kit/controls/SingleChoice';
import { Suggestions } from '#/kit/controls/Suggestions';
import { confirmAction } from '#/kit/dialogs/confirmAction';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { PageForm } from '#/kit/frames/PageForm';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { RowsCard } from '#/kit/frames/RowsCard';
import { SectionHeading } from '#/kit/frames/SectionHeading';
import { TopBar } from '#/kit/frames/TopBar';
import { UnsavedChangesGuard } from '#/kit/pages/UnsavedChangesGuard';
import { usePage } from '#/kit/pages/usePage';
import { scanCode } from '#/kit/scanner/scanCode';
import { addDays, momentAt } from '#/kit/text/calendar';
import { formatDateLong } from '#/kit/text/dates';
import { BottomActionBar } from '#/kit/views/BottomActionBar';
import { Note } from '#/kit/views/Note';
import { type CustomerDeviceRecord, deviceLine } from '#/model/device';
import { tradeExampleTexts } from '#/model/serviceCategories/lookups';
import IconDelete from '~icons/ic/outline-delete';
import IconScan from '~icons/ic/outline-qr-code-scanner';
import styles from './CustomerDeviceEditorPage.module.css';

export function CustomerDeviceEditorPage({ customerId, device: opened, meslekId }: DeviceEditorProps) {
  const { repository } = useAppState();
  const { close, isOpen } = usePage();
  const editor = useDeviceEditor(customerId, opened, meslekId);
  const { form, edit, device, stored, isDuplicate } = editor;
  const [lacksPlace, setLacksPlace] = useState(false);
  const place = useRef<HTMLInputElement>(null);
  const examples = tradeExampleTexts(editor.trades, undefined, editor.profession);
  const nextMaintenance = nextMaintenanceOf(form);
  const tomorrow = addDays(new Date(), 1);

  async function saveCustomerDevice() {
    if (isDuplicate && !form.konum.trim()) {
      setLacksPlace(true);
      place.current?.focus({ preventScroll: true });
      place.current?.scrollIntoView({ block: 'center' });
      showSnackMessage('Aynı cihazdan iki tane var: "Nerede?" alanını doldur.');
      return;
    }
    const latest = stored ? deviceAsOfNow(repository, stored.id) : customerAsOfNow(repository, customerId);
    if (!(await asItStands<object>(latest)) || !isOpen()) return;
    writeCustomerDevice(repository, device, editor.edits, new Date());
    close();
    showSnackMessage(`${deviceLine(device)} ${stored ? 'kaydedildi.' : 'eklendi.'}`);
  }

  async function confirmDeviceDeletion(deleted: CustomerDeviceRecord) {
    const agreed = await confirmAction({
      title: 'Cihaz silinsin mi?',
      text: `${deviceLine(deleted)} silinir. Bu cihaza yapılan iş kayıtları kalır.`,
    });
    if (!agreed || !isOpen()) return;
    if (!refuseDeleteUnlessOwner(repository)) deleteCustomerDevice(repository, deleted.id);
    close();
  }

  async function scanSerialNumber() {
    const seriNo = await scanCode();
    if (seriNo && isOpen()) edit({ seriNo });
  }

  function choosePlace(konum: string) {
    edit({ konum });
    setLacksPlace(false);
  }

  const earliest = momentAt(2000, 1);
  const warrantyEnds = { first: earliest, last: momentAt(2060, 1) };
  return (
    <UnsavedChangesGuard isDirty={() => editor.isDirty}>
      <TopBar
        title={stored ? 'Cihazı düzenle' : 'Cihaz ekle'}
        actions={
          stored &&
          !repository.isEmployee && (
            <IconAction label="Cihazı sil" icon={IconDelete} onClick={() => confirmDeviceDeletion(stored)} />
          )
        }
      />
      <PageWidthBox>
        <PageForm>
          <TradeFields editor={editor} />
          <TextField
            label="Model (isteğe bağlı)"
            placeholder={examples.model ? `Örn. ${examples.model}` : 'Cihazın etiketinde yazar'}
            autoComplete="off"
            value={form.model}
            onChange={({ target }) => edit({ model: target.value })}
          />
          <Suggestions
            label="Model önerileri"
            texts={modelSuggestions(editor.devices, device.marka)}
            onChosen={(model) => edit({ model })}
          />
          {isDuplicate && (
            <Note>Bu müşteride aynı cihazdan bir tane daha var; ayırt etmek için nerede olduğunu yaz.</Note>
          )}
          <TextField
            label={isDuplicate ? 'Nerede?' : 'Nerede? (isteğe bağlı)'}
            placeholder={`Örn. ${examples.places[0]}`}
            autoComplete="off"
            inputRef={place}
            value={form.konum}
            onChange={({ target }) => choosePlace(target.value)}
            error={lacksPlace}
            helperText={
              lacksPlace &&
              'Bu müşteride aynı cihazdan bir tane daha var; ayırt etmek için nerede olduğunu yaz ya da aşağıdan seç.'
            }
          />
          <Suggestions label="Yer önerileri" texts={examples.places} onChosen={choosePlace} />
          <TextField
            label="Seri no (isteğe bağlı)"
            placeholder="Cihazın etiketinde yazar"
            autoComplete="off"
            value={form.seriNo}
            onChange={({ target }) => edit({ seriNo: target.value })}
            slotProps={{
              htmlInput: { autoCapitalize: 'characters', spellCheck: false },
              input: {
                endAdornment: (
                  <InputAdornment position="end" className={styles.end}>
                    <IconAction label="Barkodu okut" icon={IconScan} onClick={scanSerialNumber} />
                  </InputAdornment>
                ),
              },
            }}
          />
          <RowsCard>
            <DateRow
              label="Kurulum tarihi"
              value={form.kurulumTarihi}
              first={earliest}
              last={tomorrow}
              onPicked={(kurulumTarihi) => edit({ kurulumTarihi })}
              onCleared={() => edit({ kurulumTarihi: null })}
            />
            <DateRow
              label="Üretici garantisi bitişi"
              value={form.ureticiGarantiBitis}
              {...warrantyEnds}
              onPicked={(ureticiGarantiBitis) => edit({ ureticiGarantiBitis })}
              onCleared={() => edit({ ureticiGarantiBitis: null })}
            />
            <DateRow
              label="Firma garantisi bitişi"
              value={form.firmaGarantiBitis}
              {...warrantyEnds}
              onPicked={(firmaGarantiBitis) => edit({ firmaGarantiBitis })}
              onCleared={() => edit({ firmaGarantiBitis: null })}
            />
          </RowsCard>
          <SectionHeading title="Bakım hatırlatma" />
          <SingleChoice
            label="Bakım hatırlatma"
            options={maintenancePeriods}
            value={form.bakimAy}
            onChosen={(bakimAy) => edit({ bakimAy })}
          />
          <RowsCard>
            <DateRow
              label="Montaj ya da son bakım"
              question="Montaj ya da son bakım tarihi"
              value={form.sonBakim}
              first={momentAt(2010, 1)}
              last={tomorrow}
              onPicked={(sonBakim) => edit({ sonBakim })}
            />
          </RowsCard>
          {nextMaintenance && <Note>Sonraki bakım: {formatDateLong(nextMaintenance)}</Note>}
        </PageForm>
      </PageWidthBox>
      <BottomActionBar primaryLabel="Cihazı kaydet" onPrimary={saveCustomerDevice} />
    </UnsavedChangesGuard>
  );
}
