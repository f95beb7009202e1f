import { formatDateTime, formatDayNearNow } from '#/kit/text/dates';
import { isNotBlank, joinNonBlankWithDot, lowerFirstUnlessAbbreviation } from '#/kit/text/phrases';
import { messageClosing } from '#/model/customerMessages';
import type { UserRecord } from '#/model/user';
import { intakeNumberOrWaiting, type WorkshopIntake, workshopReceiptNumber } from '#/model/workshopIntake';

type DeviceOfIntake = Pick<WorkshopIntake, 'tur' | 'marka' | 'model'>;
type Business = Pick<UserRecord, 'firmaAdi' | 'isletme'>;

/** "kombi · Demirdöküm · Nitromix" */
export const deviceSummary = ({ tur, marka, model }: DeviceOfIntake) =>
  joinNonBlankWithDot([tur, marka, model]);
/**
 * "kombi Demirdöküm Nitromix cihazınız". What a technician takes along has its brand in front of the kind, with dots
 * behind it: "Samsung klima · 18.000 BTU".
 */
export function yourDevice({ tur, marka, model }: DeviceOfIntake): string {
  const kind = marka.trim() ? lowerFirstUnlessAbbreviation(tur) : tur.replaceAll(' · ', ' ');
  return [kind, marka, model, 'cihazınız'].filter(isNotBlank).join(' ');
}

export const intakeTitle = (one: WorkshopIntake) => joinNonBlankWithDot([one.musteriAd, deviceSummary(one)]);

export function intakeRowDetail(one: WorkshopIntake, business: Business, now: Date): string {
  const { durum, tarih, hazirTarihi, iadeTarihi, sikayet } = one;
  return joinNonBlankWithDot([
    intakeNumberOrWaiting(one, business.isletme),
    `alındı ${formatDayNearNow(tarih, now)}`,
    durum === 'hazir' && hazirTarihi ? `hazır ${formatDayNearNow(hazirTarihi, now)}` : '',
    durum === 'iade' && iadeTarihi ? `verildi ${formatDayNearNow(iadeTarihi, now)}` : '',
    sikayet,
  ]);
}

export function intakeFacts(one: WorkshopIntake, business: Business): string[] {
  const { durum, tarih, hazirTarihi, seriNo, sikayet, aksesuar, teslimAlan } = one;
  const named = (label: string, value: string) => (value ? [`${label} ${value}`] : []);
  return [
    `${intakeNumberOrWaiting(one, business.isletme)} · ${formatDateTime(tarih)}`,
    ...named('Seri no', seriNo),
    ...named('Şikâyet:', sikayet),
    ...named('Birlikte:', aksesuar),
    ...named('Teslim alan:', teslimAlan),
    ...(durum === 'hazir' && hazirTarihi ? [`Hazır: ${formatDateTime(hazirTarihi)} · teslim bekliyor`] : []),
  ];
}

export function intakeReadyMessage(one: WorkshopIntake, business: Business): string {
  return `Merhaba,\n${workshopReceiptNumber(one)} numaralı teslim belgesiyle aldığımız ${yourDevice(one)}ın onarımı tamamlandı; teslim almaya hazır. Gelirken belge numarasını söylemeniz yeterli.${messageClosing(business)}`;
}
