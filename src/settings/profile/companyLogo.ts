import { saveBusinessSettings } from '#/account/saveBusinessSettings';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { isSalesRepresentative, type UserRecord } from '#/model/user';
import { toBase64 } from '#/platform/base64';
import { choosePhoto } from '#/platform/camera';

/** It stands in the business document, which every phone reads at each start. */
const mostBytes = 256_000;

/** The chosen picture as settings keep it; undefined when there is none, which has been said then. */
export async function pickLogo(): Promise<string | undefined> {
  const picture = await choosePhoto({ maxSide: 360, quality: 85 });
  if (picture === 'cancelled') return undefined;
  if (!(picture instanceof Uint8Array)) {
    showSnackMessage('Görsel seçilemedi.');
    return undefined;
  }
  if (picture.length > mostBytes) {
    showSnackMessage('Logo çok büyük. Daha küçük bir görsel seç.');
    return undefined;
  }
  return toBase64(picture);
}

export async function pickCompanyLogo(business: UserRecord, isShown: () => boolean): Promise<void> {
  const logo = await pickLogo();
  if (!logo || !isShown()) return;
  saveBusinessSettings(business, { logo });
  showSnackMessage(
    isSalesRepresentative(business)
      ? 'Logo eklendi; teklifte görünür.'
      : 'Logo eklendi; teklif ve servis formunda görünür.',
  );
}

export function removeCompanyLogo(business: UserRecord): void {
  saveBusinessSettings(business, { logo: '' });
  showSnackMessage('Logo kaldırıldı.');
}
