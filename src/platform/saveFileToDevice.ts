import { Capacitor } from '@capacitor/core';
import { sharingFolder } from '#/platform/files';
import { isOnHomeScreenOfIPhone } from '#/platform/iPhone';
import { hasOwnPlugin, ownPlugin } from '#/platform/ownPlugin';
import { download, shareFile } from '#/platform/share';

/** Saves where the person chooses and gives that place; null when he cancelled. */
export async function saveFileToDevice(
  bytes: Uint8Array<ArrayBuffer>,
  name: string,
  mime: string,
): Promise<string | null> {
  if (!Capacitor.isNativePlatform() && !isOnHomeScreenOfIPhone()) {
    download(new File([bytes], name, { type: mime }));
    return name;
  }
  const share = async () => ((await shareFile({ bytes, name, mime })) ? name : null);
  if (!hasOwnPlugin()) return share();
  // Through a file: a backup is too large to cross over as text.
  await sharingFolder.writeAtomic(name, bytes);
  const file = { kaynak: await sharingFolder.uri(name), ad: name, tur: mime };
  let place: string | undefined;
  try {
    place = (await ownPlugin.dosyaKaydet(file)).uri;
  } catch (error) {
    console.warn('Dosya kaydedilemedi, paylaşılıyor:', error);
    return share();
  }
  await sharingFolder.delete(name);
  return place ?? null;
}
