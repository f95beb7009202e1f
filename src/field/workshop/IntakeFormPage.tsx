import TextField from '@mui/material/TextField';
import { useMemo, useState } from 'react';
import { useAppState, useBusiness, useCurrentUser } from '#/account/appState';
import { newId } from '#/data/query';
import { useLive } from '#/data/useLive';
import { deliverySlipPage } from '#/field/pages';
import { DeviceOfCustomer } from '#/field/workshop/DeviceOfCustomer';
import {
  type IntakeForm,
  type IntakeOrigin,
  intakeForm,
  intakeFromForm,
  intakeProblem,
} from '#/field/workshop/intakeForm';
import { newIntakeNumber, saveIntakeRecord } from '#/field/workshop/saveIntakeRecord';
import { ActionButton } from '#/kit/controls/ActionButton';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { PageColumn } from '#/kit/frames/PageColumn';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { SectionHeading } from '#/kit/frames/SectionHeading';
import { TopBar } from '#/kit/frames/TopBar';
import { pushScreen } from '#/kit/pages/pageStack';
import { UnsavedChangesGuard } from '#/kit/pages/UnsavedChangesGuard';
import { usePage } from '#/kit/pages/usePage';
import { Problem } from '#/kit/views/Problem';
import { contractSellerName } from '#/model/contractText';
import { customerDevices } from '#/model/device';
import IconPdf from '~icons/ic/outline-picture-as-pdf';
import styles from './IntakeFormPage.module.css';

/** Takes a device into the workshop; its delivery document then opens in the form's place. */
export function IntakeFormPage(origin: IntakeOrigin) {
  const { repository, devices: allDevices } = useAppState();
  const business = useBusiness();
  const receiver = contractSellerName(useCurrentUser(), business);
  const { close, isOpen } = usePage();
  const { customer } = origin;
  const known = useLive(allDevices);
  const devices = useMemo(() => customerDevices(known ?? [], customer.id), [known, customer.id]);
  const [start] = useState(() => intakeForm(origin, devices, receiver));
  const [form, setForm] = useState(start);
  const [problem, setProblem] = useState<string | null>(null);

  const change = (changes: Partial<IntakeForm>) => {
    setForm((before) => ({ ...before, ...changes }));
    setProblem(null);
  };

  async function saveWorkshopIntake() {
    const found = intakeProblem(form, origin);
    setProblem(found);
    if (found) return;
    const no = await newIntakeNumber(repository);
    if (!isOpen()) return;
    const intake = intakeFromForm(form, origin, { id: newId(), no, tarih: new Date() });
    saveIntakeRecord(repository, intake);
    showSnackMessage(
      business.isletme && no < 1
        ? 'Cihaz atölyeye alındı; belge numarası bağlanınca verilir.'
        : 'Cihaz atölyeye alındı.',
    );
    // Another page may have been opened over the form meanwhile: that one stays.
    close();
    void pushScreen(deliverySlipPage, { intake });
  }

  const field = (key: Exclude<keyof IntakeForm, 'cihazId'>, autoCapitalize = 'sentences') => ({
    fullWidth: true,
    autoComplete: 'off',
    value: form[key],
    onChange: ({ target }: { target: { value: string } }) => change({ [key]: target.value }),
    slotProps: { htmlInput: { autoCapitalize } },
  });

  return (
    <UnsavedChangesGuard isDirty={() => JSON.stringify(form) !== JSON.stringify(start)}>
      <TopBar title={`Atölyeye al · ${customer.ad}`} />
      <PageWidthBox>
        <PageColumn gap={14}>
          {devices.length > 0 && (
            <DeviceOfCustomer devices={devices} chosenId={form.cihazId} onChosen={change} />
          )}
          <SectionHeading title="Cihaz" />
          <TextField label="Türü (ör. televizyon, kombi kartı, matkap)" {...field('tur')} />
          <div className={styles.pair}>
            <TextField label="Marka" {...field('marka', 'words')} />
            <TextField label="Model" {...field('model', 'off')} />
          </div>
          <TextField label="Seri no (isteğe bağlı)" {...field('seriNo', 'off')} />
          <SectionHeading title="Şikâyet ve teslim" />
          <TextField
            label="Müşterinin şikâyeti ve talebi"
            multiline
            minRows={4}
            maxRows={8}
            {...field('sikayet')}
          />
          <TextField label="Birlikte alınanlar (ör. kumanda, adaptör)" {...field('aksesuar')} />
          <div className={styles.pair}>
            <TextField label="Teslim eden" {...field('teslimEden', 'words')} />
            <TextField label="Teslim alan" {...field('teslimAlan', 'words')} />
          </div>
          <Problem>{problem}</Problem>
          <ActionButton
            variant="contained"
            startIcon={<IconPdf />}
            loadingPosition="start"
            onClick={saveWorkshopIntake}
          >
            Kaydet ve belgeyi aç
          </ActionButton>
        </PageColumn>
      </PageWidthBox>
    </UnsavedChangesGuard>
  );
}
