import Button from '@mui/material/Button';
import InputAdornment from '@mui/material/InputAdornment';
import TextField from '@mui/material/TextField';
import { useState } from 'react';
import { useAppState, useCurrentUser } from '#/account/appState';
import { ContractChecklistField } from '#/contracts/upkeep/ContractChecklistField';
import { ContractFeeCard } from '#/contracts/upkeep/ContractFeeCard';
import {
  type ContractForm,
  contractFields,
  contractFormOf,
  contractPeriods,
  contractProblem,
  nameMissing,
} from '#/contracts/upkeep/contractForm';
import { trackPendingWrite } from '#/data/pendingWrites';
import { newId } from '#/data/query';
import { useLive } from '#/data/useLive';
import { ChoiceChipGroup } from '#/kit/controls/ChoiceChipGroup';
import { MoneyField } from '#/kit/controls/MoneyField';
import { OptionRow } from '#/kit/controls/OptionRow';
import { pickDate } from '#/kit/dialogs/pickDate';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { PageColumn } from '#/kit/frames/PageColumn';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { SectionHeading } from '#/kit/frames/SectionHeading';
import { TopBar } from '#/kit/frames/TopBar';
import { UnsavedChangesGuard } from '#/kit/pages/UnsavedChangesGuard';
import { usePage } from '#/kit/pages/usePage';
import { addDays } from '#/kit/text/calendar';
import { formatDateDdMmYyyy } from '#/kit/text/dates';
import { BottomActionBar } from '#/kit/views/BottomActionBar';
import { Note } from '#/kit/views/Note';
import { type ContractRecord, contractPeriodLabel } from '#/model/contract';
import { type CustomerRecord, customerDisplayName } from '#/model/customer';
import { customerDevices, deviceLine } from '#/model/device';
import { isEmployeeUser } from '#/model/user';
import IconCalendar from '~icons/ic/outline-calendar-today';
import IconEnd from '~icons/ic/outline-event-busy';
import styles from './MaintenanceContractEditorPage.module.css';

export interface MaintenanceContractEditorProps {
  customer: CustomerRecord;
  /** Without one, a new contract is entered. */
  contract?: ContractRecord;
}

/** What is looked after, how often, until when and for how much. */
export function MaintenanceContractEditorPage({ customer, contract }: MaintenanceContractEditorProps) {
  const { repository, devices: allDevices } = useAppState();
  const isEmployee = isEmployeeUser(useCurrentUser());
  const { close } = usePage();
  const [opened] = useState(() => contractFormOf(contract, new Date()));
  const [form, setForm] = useState(opened);
  const [problem, setProblem] = useState<string>();
  const devices = customerDevices(useLive(allDevices) ?? [], customer.id);

  function edit(changes: Partial<ContractForm>) {
    setForm((before) => ({ ...before, ...changes }));
    setProblem(undefined);
  }

  async function pickContractDate(key: 'sonrakiZiyaret' | 'bitis') {
    const today = new Date();
    const day = await pickDate({
      first: addDays(today, -365),
      last: addDays(today, 3650),
      initial: form[key],
    });
    if (day) edit({ [key]: day });
  }

  function saveContractFromEditor(durum: 'aktif' | 'iptal') {
    const found = durum === 'aktif' ? contractProblem(form, new Date()) : !form.ad.trim() && nameMissing;
    if (found) return setProblem(found);
    const path = repository.path('sozlesmeler', contract?.id ?? newId());
    const merge = contractFields(form, { customer, before: contract }, durum, new Date());
    trackPendingWrite([{ path, merge }], 'Sözleşme');
    close();
    showSnackMessage(durum === 'aktif' ? 'Sözleşme kaydedildi.' : 'Sözleşme sonlandırıldı.');
  }

  return (
    <UnsavedChangesGuard isDirty={() => JSON.stringify(form) !== JSON.stringify(opened)}>
      <TopBar title={customerDisplayName(customer)} />
      <PageWidthBox>
        <PageColumn gap={16}>
          <TextField
            label="Sözleşme (ör. asansör aylık bakımı)"
            autoFocus={!contract}
            autoComplete="off"
            value={form.ad}
            onChange={({ target }) => edit({ ad: target.value })}
            error={problem === nameMissing}
            slotProps={{ htmlInput: { autoCapitalize: 'sentences' } }}
          />
          <section className={styles.group}>
            <SectionHeading title="Ziyaret" />
            <PeriodChips months={form.periyotAy} onChanged={(periyotAy) => edit({ periyotAy })} />
            <div className={styles.dates}>
              <Button
                variant="outlined"
                startIcon={<IconCalendar />}
                onClick={() => pickContractDate('sonrakiZiyaret')}
              >
                Sonraki ziyaret: {formatDateDdMmYyyy(form.sonrakiZiyaret)}
              </Button>
              <Button variant="outlined" startIcon={<IconEnd />} onClick={() => pickContractDate('bitis')}>
                Bitiş: {formatDateDdMmYyyy(form.bitis)}
              </Button>
            </div>
            <OptionRow
              kind="switch"
              label="Bitişte otomatik yenilensin"
              detail="Kapalıysa bitişte sözleşme sona erer."
              on={form.renewsItself}
              onChanged={(renewsItself) => edit({ renewsItself })}
            />
          </section>
          <FeeFields form={form} edit={edit} isEmployee={isEmployee} />
          {devices.length > 0 && (
            <section>
              <SectionHeading title="Kapsanan cihazlar" />
              {devices.map((device) => (
                <OptionRow
                  key={device.id}
                  kind="box"
                  label={deviceLine(device)}
                  on={form.cihazIdler.includes(device.id)}
                  onChanged={(on) => {
                    const others = form.cihazIdler.filter((id) => id !== device.id);
                    edit({ cihazIdler: on ? [...others, device.id] : others });
                  }}
                />
              ))}
            </section>
          )}
          <ContractChecklistField
            chosen={form.kontrolListesi}
            onChosen={(kontrolListesi) => edit({ kontrolListesi })}
          />
          <TextField
            label="Not (isteğe bağlı)"
            multiline
            minRows={2}
            value={form.not}
            onChange={({ target }) => edit({ not: target.value })}
            slotProps={{ htmlInput: { autoCapitalize: 'sentences' } }}
          />
          {contract?.durum === 'aktif' && (
            <Button variant="outlined" color="error" onClick={() => saveContractFromEditor('iptal')}>
              Sözleşmeyi sonlandır
            </Button>
          )}
          {contract && !isEmployee && (
            <ContractFeeCard contractId={contract.id} customer={customer} isSettled />
          )}
        </PageColumn>
      </PageWidthBox>
      <BottomActionBar
        primaryLabel="Kaydet"
        onPrimary={() => saveContractFromEditor('aktif')}
        statusText={problem}
      />
    </UnsavedChangesGuard>
  );
}

interface PeriodChipsProps {
  months: number;
  onChanged: (months: number) => void;
}

/** Other periods are as good as never chosen; one that is stored stays until a chip is tapped. */
function PeriodChips({ months, onChanged }: PeriodChipsProps) {
  const shown = contractPeriods.includes(months) ? months : 12;
  return (
    <ChoiceChipGroup
      label="Ziyaret"
      options={contractPeriods.map(contractPeriodLabel)}
      selected={new Set([contractPeriodLabel(shown)])}
      keepOneSelected
      onChanged={([label]) => onChanged(contractPeriods.find((one) => contractPeriodLabel(one) === label)!)}
    />
  );
}

interface FeeFieldsProps {
  form: ContractForm;
  edit: (changes: Partial<ContractForm>) => void;
  isEmployee: boolean;
}

function FeeFields({ form: { isFeePerVisit, fee, discount }, edit, isEmployee }: FeeFieldsProps) {
  return (
    <section className={styles.group}>
      <SectionHeading title="Ücret" />
      <ChoiceChipGroup
        label="Ücret"
        options={['Dönemlik', 'Ziyaret başı']}
        selected={new Set([isFeePerVisit ? 'Ziyaret başı' : 'Dönemlik'])}
        keepOneSelected
        onChanged={([kind]) => edit({ isFeePerVisit: kind === 'Ziyaret başı' })}
      />
      <Note>{feeExplanation(isFeePerVisit, isEmployee)}</Note>
      <div className={styles.amounts}>
        <MoneyField
          label="Ücret"
          value={fee}
          onChange={(typed) => edit({ fee: typed })}
          slotProps={{ inputLabel: { shrink: true } }}
        />
        <TextField
          label="Plansız işte indirim"
          autoComplete="off"
          value={discount}
          onChange={({ target }) => edit({ discount: target.value })}
          slotProps={{
            // Inside the field the label would run into the sign.
            inputLabel: { shrink: true },
            htmlInput: { inputMode: 'numeric' },
            input: { endAdornment: <InputAdornment position="end">%</InputAdornment> },
          }}
        />
      </div>
    </section>
  );
}

function feeExplanation(isFeePerVisit: boolean, isEmployee: boolean): string {
  if (isFeePerVisit) return 'Her ziyaretin ücreti; işin tutarına yazılır.';
  const year = 'Sözleşme yılının ücreti (bitişe kadar).';
  return isEmployee
    ? year
    : `${year} Kendiliğinden yazılmaz; "Bu dönemin ücretini borç yaz" ile müşterinin hesabına geçer.`;
}
