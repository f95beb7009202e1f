import { Capacitor } from '@capacitor/core';
import { safeFileName } from '#/kit/text/fileNames';
import { sharingFolder } from '#/platform/files';
import { isIPhone } from '#/platform/iPhone';
import { hasOwnPlugin, ownPlugin } from '#/platform/ownPlugin';
import { shareFile } from '#/platform/share';

/** Opens the print dialog for a PDF with A4 pages. */
export async function printPdfA4(bytes: Uint8Array<ArrayBuffer>, jobName: string): Promise<void> {
  const name = safeFileName(jobName);
  if (!Capacitor.isNativePlatform() && !isIPhone()) return printFromBrowser(bytes);
  // Printers' own applications take shared documents, and an iPhone's sheet prints by itself.
  if (!hasOwnPlugin()) return void (await shareFile({ bytes, name }));
  await sharingFolder.writeAtomic(name, bytes);
  try {
    await ownPlugin.yazdir({ kaynak: await sharingFolder.uri(name), ad: name });
  } catch (error) {
    console.warn('Yazdırılamadı, paylaşılıyor:', error);
    await shareFile({ bytes, name });
  }
}

let printed: HTMLIFrameElement | undefined;

function printFromBrowser(bytes: Uint8Array<ArrayBuffer>): Promise<void> {
  // The last document stays until the next one: nobody tells when its dialog has closed.
  if (printed) {
    URL.revokeObjectURL(printed.src);
    printed.remove();
  }
  const frame = document.createElement('iframe');
  printed = frame;
  frame.style.cssText = 'position: fixed; width: 0; height: 0; border: 0; visibility: hidden';
  frame.src = URL.createObjectURL(new Blob([bytes], { type: 'application/pdf' }));
  return new Promise((resolve, reject) => {
    frame.onload = () => {
      try {
        frame.contentWindow!.print();
        resolve();
      } catch (error) {
        reject(error);
      }
    };
    document.body.append(frame);
  });
}
