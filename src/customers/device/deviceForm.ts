import { addMonths } from '#/kit/text/calendar';
import { formatMonthsPeriod } from '#/kit/text/durations';
import { toLowerCaseTr } from '#/kit/text/turkish';
import { type CustomerDeviceRecord, device, deviceLine } from '#/model/device';
import { deviceOfProfession, type ProfessionRecord } from '#/model/profession';
import type { Fields } from '#/model/writes';

/** The brand that stands for all others, in lists that offer it. */
export const otherBrand = 'Diğer';
export const maintenancePeriods = [0, 1, 3, 6, 12, 24].map((key) => ({
  key,
  label: formatMonthsPeriod(key),
}));

type Kept = Pick<
  CustomerDeviceRecord,
  | 'meslekId'
  | 'tur'
  | 'marka'
  | 'secenek'
  | 'bakimAy'
  | 'model'
  | 'konum'
  | 'seriNo'
  | 'kurulumTarihi'
  | 'ureticiGarantiBitis'
  | 'firmaGarantiBitis'
>;
export interface DeviceForm extends Kept {
  /** Kind and brand are chosen from the trade's lists, or written where these lack them. */
  writesKind: boolean;
  writesBrand: boolean;
  /** The installation or the last maintenance. */
  sonBakim: Date;
}

export function formOfNewDevice(profession: ProfessionRecord | undefined, openedAt: Date): DeviceForm {
  return {
    ...changesForProfession(profession),
    sonBakim: openedAt,
    model: '',
    konum: '',
    seriNo: '',
    kurulumTarihi: null,
    ureticiGarantiBitis: null,
    firmaGarantiBitis: null,
  };
}

/** Another trade has other kinds, brands and options. */
export const changesForProfession = (profession: ProfessionRecord | undefined) => ({
  meslekId: profession?.id ?? '',
  ...deviceOfProfession(profession ?? null),
  writesKind: !profession?.turler.length,
  writesBrand: !profession?.markalar.length,
});

export function formOfDevice(
  device: CustomerDeviceRecord,
  profession: ProfessionRecord | undefined,
): DeviceForm {
  const { tur, marka, secenek, bakimAy, model, konum, seriNo } = device;
  const { kurulumTarihi, ureticiGarantiBitis, firmaGarantiBitis } = device;
  const { turler = [], markalar = [] } = profession ?? {};
  const isOther = marka === otherBrand;
  return {
    meslekId: profession?.id ?? device.meslekId,
    tur,
    writesKind: turler.length === 0 || (tur !== '' && !turler.includes(tur)),
    marka: isOther ? '' : marka,
    writesBrand: isOther || markalar.length === 0 || (marka !== '' && !markalar.includes(marka)),
    secenek,
    bakimAy,
    sonBakim: device.sonBakim ?? device.olusturma,
    model,
    konum,
    seriNo,
    kurulumTarihi,
    ureticiGarantiBitis,
    firmaGarantiBitis,
  };
}

interface Around {
  id: string;
  customerId: string;
  profession: ProfessionRecord | undefined;
  /** What is stored of an edited device. */
  stored: CustomerDeviceRecord | undefined;
  now: Date;
}

export function deviceFromForm(form: DeviceForm, around: Around): CustomerDeviceRecord {
  const { id, customerId, profession, stored, now } = around;
  const { writesKind: _, writesBrand, ...values } = form;
  // A trade that can't be read at the moment stays with its device.
  const trade = profession
    ? { meslekAdi: profession.ad, secenekEtiketi: profession.secenekEtiketi }
    : { meslekAdi: stored?.meslekAdi ?? '', secenekEtiketi: stored?.secenekEtiketi ?? '' };
  const choseOther = writesBrand && profession?.markalar.includes(otherBrand);
  return {
    ...values,
    ...trade,
    id,
    musteriId: customerId,
    tur: form.tur.trim(),
    marka: form.marka.trim() || (choseOther ? otherBrand : ''),
    bekletBitis: stored?.bekletBitis ?? null,
    olusturma: stored?.olusturma ?? now,
    kaynakRandevuId: stored?.kaynakRandevuId ?? '',
  };
}

/** What a device is: its kind and brand are read in the lists of its trade. */
const description = ['meslekId', 'meslekAdi', 'secenekEtiketi', 'tur', 'marka', 'secenek'] as const;

/** For an `update`. A maintenance that was entered meanwhile stays the last one, unless its day was picked here. */
export function deviceEdits(
  saved: CustomerDeviceRecord,
  stored: CustomerDeviceRecord,
  profession: ProfessionRecord | undefined,
): Fields {
  const { id, musteriId: customerId, olusturma: now } = stored;
  const untouched = deviceFromForm(formOfDevice(stored, profession), {
    id,
    customerId,
    profession,
    stored,
    now,
  });
  return device.edited(untouched, saved, [...description]);
}

/** Two that read the same can only be told apart by where they stand. */
export function hasTwin(device: CustomerDeviceRecord, devices: readonly CustomerDeviceRecord[]): boolean {
  const line = toLowerCaseTr(deviceLine(device));
  return devices.some(
    (other) =>
      other.musteriId === device.musteriId &&
      other.id !== device.id &&
      toLowerCaseTr(deviceLine(other)) === line,
  );
}

/** What this brand's devices were called so far. */
export function modelSuggestions(devices: readonly CustomerDeviceRecord[], brand: string): string[] {
  if (!brand) return [];
  const models = devices.filter((one) => one.marka === brand && one.model).map((one) => one.model);
  return [...new Set(models)].slice(0, 8);
}

export const nextMaintenanceOf = ({ sonBakim, bakimAy }: DeviceForm) =>
  bakimAy > 0 ? addMonths(sonBakim, bakimAy) : null;
