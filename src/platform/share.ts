import { Capacitor } from '@capacitor/core';
import { Share } from '@capacitor/share';
import { sharingFolder } from '#/platform/files';
import { onTap } from '#/platform/onTap';

interface FileToShare {
  bytes: Uint8Array<ArrayBuffer>;
  name: string;
  mime?: string;
  text?: string;
}

/**
 * Opens the phone's sharing sheet; a browser that has none (at many desks, and without TLS) downloads the file.
 * Undefined when the sheet was dismissed.
 */
export async function shareFile(file: FileToShare): Promise<'shared' | 'downloaded' | undefined> {
  try {
    if (!Capacitor.isNativePlatform()) return await shareFromBrowser(file);
    await shareFromPhone(file);
    return 'shared';
  } catch (error) {
    if (isDismissal(error)) return undefined;
    throw error;
  }
}

async function shareFromPhone({ bytes, name, text }: FileToShare) {
  for (const earlier of await sharingFolder.list()) await sharingFolder.delete(earlier);
  await sharingFolder.writeAtomic(name, bytes);
  await Share.share({ files: [await sharingFolder.uri(name)], text });
}

async function shareFromBrowser({ bytes, name, mime = 'application/pdf', text }: FileToShare) {
  const shared = { files: [new File([bytes], name, { type: mime })], text };
  if (!navigator.canShare?.(shared)) {
    download(shared.files[0]!);
    return 'downloaded';
  }
  await onTap(() => navigator.share(shared));
  return 'shared';
}

const isDismissal = (error: unknown) =>
  error instanceof Error && (error.name === 'AbortError' || error.message === 'Share canceled');

/** Does nothing in Android's web view. */
export function download(file: File) {
  const link = document.createElement('a');
  link.href = URL.createObjectURL(file);
  link.download = file.name;
  link.click();
  // The browser reads the file only after this call.
  setTimeout(() => URL.revokeObjectURL(link.href), 60_000);
}
