import type { CustomerRecord } from '#/model/customer';
import { type CustomerDeviceRecord, deviceTitle } from '#/model/device';
import type { WorkshopIntake } from '#/model/workshopIntake';

/** Whose device comes in, and what is known of it before anybody asks. */
export interface IntakeOrigin {
  customer: Pick<CustomerRecord, 'id' | 'ad' | 'tel'>;
  deviceId?: string | null;
  /** For a technician, who can't read the customer's devices. */
  deviceTitle?: string;
  /** The visit from which the technician takes it along. */
  appointmentId?: string;
  complaint?: string;
}

const typedKeys = [
  'tur',
  'marka',
  'model',
  'seriNo',
  'sikayet',
  'aksesuar',
  'teslimEden',
  'teslimAlan',
] as const;
export type IntakeForm = Record<(typeof typedKeys)[number], string> & {
  /** Null for a device that isn't on the customer's list. */
  cihazId: string | null;
};

const otherDevice = { cihazId: null, tur: '', marka: '', model: '', seriNo: '' };

export const deviceFields = (device: CustomerDeviceRecord | undefined) =>
  device
    ? {
        cihazId: device.id,
        // The brand has a field of its own.
        tur: device.tur.trim() || deviceTitle({ ...device, marka: '' }),
        marka: device.marka,
        model: device.model,
        seriNo: device.seriNo,
      }
    : otherDevice;

export const intakeForm = (
  { customer, deviceId = null, deviceTitle: title = '', complaint = '' }: IntakeOrigin,
  devices: readonly CustomerDeviceRecord[],
  receiver: string,
): IntakeForm => ({
  ...deviceFields(devices.find(({ id }) => id === deviceId)),
  ...(!devices.some(({ id }) => id === deviceId) && { cihazId: deviceId, tur: title }),
  sikayet: complaint,
  aksesuar: '',
  teslimEden: customer.ad,
  teslimAlan: receiver,
});

const required = [
  ['tur', 'cihazın türü'],
  ['marka', 'markası'],
  ['sikayet', 'müşterinin şikâyeti'],
  ['teslimAlan', 'teslim alanın adı'],
] as const;

/** What the law wants on the customer's paper and isn't there yet. The title of a visit's device names the brand. */
export function intakeProblem(form: IntakeForm, { deviceTitle: title }: IntakeOrigin): string | null {
  const isThere = (key: (typeof required)[number][0]) =>
    form[key].trim() !== '' || (key === 'marka' && title && form.tur === title);
  const missing = required.filter(([key]) => !isThere(key)).map(([, name]) => name);
  if (missing.length === 0) return null;
  return `Belgede bulunması gereken: ${missing.join(', ')}. Marka bilinmiyorsa "markasız" yaz.`;
}

export function intakeFromForm(
  form: IntakeForm,
  { customer, appointmentId }: IntakeOrigin,
  given: Pick<WorkshopIntake, 'id' | 'no' | 'tarih'>,
): WorkshopIntake {
  const typed = Object.fromEntries(typedKeys.map((key) => [key, form[key].trim()])) as Omit<
    IntakeForm,
    'cihazId'
  >;
  return {
    ...given,
    ...typed,
    musteriId: customer.id,
    musteriAd: customer.ad,
    musteriTel: customer.tel,
    cihazId: form.cihazId,
    randevuId: appointmentId ?? null,
    durum: 'atolyede',
    hazirTarihi: null,
    iadeTarihi: null,
    iadeImza: '',
    iadeAlan: '',
    iadeEden: '',
  };
}
