import Button from '@mui/material/Button';
import InputAdornment from '@mui/material/InputAdornment';
import TextField from '@mui/material/TextField';
import { useCurrentUser } from '#/account/appState';
import type { MaintenanceContractEditorProps } from '#/contracts/pages';
import { ContractChecklistField } from '#/contracts/upkeep/ContractChecklistField';
import { ContractFeeCard } from '#/contracts/upkeep/ContractFeeCard';
import {
  type ContractForm,
  changesVisitFee,
  contractPeriods,
  nameMissing,
} from '#/contracts/upkeep/contractForm';
import { useContractEditor } from '#/contracts/upkeep/useContractEditor';
import { VisitDateButton } from '#/contracts/upkeep/VisitDateButton';
import { ActionButton } from '#/kit/controls/ActionButton';
import { MoneyField } from '#/kit/controls/MoneyField';
import { OptionRow } from '#/kit/controls/OptionRow';
import { SingleChoice } from '#/kit/controls/SingleChoice';
import { pickDate } from '#/kit/dialogs/pickDate';
import { PageColumn } from '#/kit/frames/PageColumn';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { SectionHeading } from '#/kit/frames/SectionHeading';
import { TopBar } from '#/kit/frames/TopBar';
import { UnsavedChangesGuard } from '#/kit/pages/UnsavedChangesGuard';
import { addDays, addMonths, atTime, clockOf } from '#/kit/text/calendar';
import { formatDateDdMmYyyy, formatDateLong } from '#/kit/text/dates';
import { BottomActionBar } from '#/kit/views/BottomActionBar';
import { Note } from '#/kit/views/Note';
import { type ContractRecord, contractPeriodLabel } from '#/model/contract';
import { customerDisplayName } from '#/model/customer';
import { deviceChoices } from '#/model/device';
import { isEmployeeUser } from '#/model/user';
import IconEnd from '~icons/ic/outline-event-busy';
import styles from './MaintenanceContractEditorPage.module.css';

/** What is looked after, how often, until when and for how much. */
export function MaintenanceContractEditorPage(opened: MaintenanceContractEditorProps) {
  const editor = useContractEditor(opened);
  const { customer, devices, stored, openVisit, isMovable, form, edit, save } = editor;
  const isEmployee = isEmployeeUser(useCurrentUser());

  async function pickContractDate(key: 'sonrakiZiyaret' | 'bitis', last = addDays(new Date(), 3650)) {
    const day = await pickDate({ first: addDays(new Date(), -365), last, initial: form[key] });
    if (!day) return;
    const { hour, minute } = clockOf(form[key]);
    edit({ [key]: atTime(day, hour, minute) });
  }

  /** From the day on which the next visit is due, a date would be that one's. */
  const pickVisitDate = () =>
    pickContractDate('sonrakiZiyaret', openVisit && addDays(addMonths(openVisit.zaman, form.periyotAy), -1));

  return (
    <UnsavedChangesGuard isDirty={() => editor.isDirty}>
      <TopBar title={customerDisplayName(customer)} />
      <PageWidthBox>
        <PageColumn gap={16}>
          <TextField
            label="Sözleşme (ör. asansör aylık bakımı)"
            autoFocus={!stored}
            autoComplete="off"
            value={form.ad}
            onChange={({ target }) => edit({ ad: target.value })}
            error={editor.problem === nameMissing}
            slotProps={{ htmlInput: { autoCapitalize: 'sentences' } }}
          />
          <section className={styles.group}>
            <SectionHeading title="Ziyaret" />
            <PeriodChips months={form.periyotAy} onChanged={(periyotAy) => edit({ periyotAy })} />
            <div className={styles.dates}>
              <VisitDateButton
                date={form.sonrakiZiyaret}
                openVisit={openVisit}
                isMovable={isMovable}
                onPick={pickVisitDate}
              />
              <Button variant="outlined" startIcon={<IconEnd />} onClick={() => pickContractDate('bitis')}>
                Bitiş: {formatDateDdMmYyyy(form.bitis)}
              </Button>
            </div>
            {editor.nextVisit && <Note>{openVisitNote(isMovable, editor.nextVisit)}</Note>}
            <OptionRow
              kind="switch"
              label="Bitişte otomatik yenilensin"
              detail="Kapalıysa bitişte sözleşme sona erer."
              on={form.renewsItself}
              onChanged={(renewsItself) => edit({ renewsItself })}
            />
          </section>
          <FeeFields form={form} edit={edit} isEmployee={isEmployee} stored={stored} />
          {devices.length > 0 && (
            <section>
              <SectionHeading title="Kapsanan cihazlar" />
              {deviceChoices(devices).map(({ key, label }) => (
                <OptionRow
                  key={key}
                  kind="box"
                  label={label}
                  on={form.cihazIdler.includes(key)}
                  onChanged={(on) => {
                    const others = form.cihazIdler.filter((id) => id !== key);
                    edit({ cihazIdler: on ? [...others, key] : others });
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
          {stored?.durum === 'aktif' && (
            <ActionButton variant="outlined" color="error" onClick={() => save('iptal')}>
              Sözleşmeyi sonlandır
            </ActionButton>
          )}
          {stored && !isEmployee && <ContractFeeCard contractId={stored.id} customer={customer} isSettled />}
        </PageColumn>
      </PageWidthBox>
      <BottomActionBar primaryLabel="Kaydet" onPrimary={() => save('aktif')} statusText={editor.problem} />
    </UnsavedChangesGuard>
  );
}

function openVisitNote(isMovable: boolean, next: Date): string {
  const day = isMovable
    ? 'Takvimdeki ziyaret seçtiğin güne taşınır.'
    : 'Takvimdeki ziyaret planlandı; günü randevusundan değişir.';
  return `${day} Sonraki ziyaret ${formatDateLong(next)}.`;
}

interface PeriodChipsProps {
  months: number;
  onChanged: (months: number) => void;
}

/** Other periods are as good as never chosen; one that is stored stays until a chip is tapped. */
function PeriodChips({ months, onChanged }: PeriodChipsProps) {
  const shown = contractPeriods.includes(months) ? months : 12;
  return (
    <SingleChoice
      label="Ziyaret"
      options={contractPeriods.map((key) => ({ key, label: contractPeriodLabel(key) }))}
      value={shown}
      onChosen={onChanged}
    />
  );
}

interface FeeFieldsProps {
  form: ContractForm;
  edit: (changes: Partial<ContractForm>) => void;
  isEmployee: boolean;
  stored: ContractRecord | undefined;
}

function FeeFields({ form, edit, isEmployee, stored }: FeeFieldsProps) {
  const { isFeePerVisit, fee, discount } = form;
  return (
    <section className={styles.group}>
      <SectionHeading title="Ücret" />
      <SingleChoice
        label="Ücret"
        options={[
          { key: false, label: 'Dönemlik' },
          { key: true, label: 'Ziyaret başı' },
        ]}
        value={isFeePerVisit}
        onChosen={(chosen) => edit({ isFeePerVisit: chosen })}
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
      {stored && changesVisitFee(form, stored) && (
        <Note>Tutarı henüz yazılmamış ziyaretler de bu ücretle gelir.</Note>
      )}
    </section>
  );
}

function feeExplanation(isFeePerVisit: boolean, isEmployee: boolean): string {
  if (isFeePerVisit) return 'Her ziyaretin ücreti; müşteri tutarını yazarken hazır gelir.';
  const written = isEmployee
    ? 'patron sözleşmeden borç yazar.'
    : '"Bu dönemin ücretini borç yaz" ile müşterinin hesabına geçer.';
  return `Sözleşme yılının ücreti (bitişe kadar). Kendiliğinden yazılmaz; ${written}`;
}
