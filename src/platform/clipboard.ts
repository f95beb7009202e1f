import { Clipboard } from '@capacitor/clipboard';
import { Capacitor } from '@capacitor/core';

/** False when the phone refused. */
export async function copyToClipboard(text: string): Promise<boolean> {
  try {
    // The plugin is fetched first, and then the browser may have forgotten the tap.
    if (Capacitor.isNativePlatform()) await Clipboard.write({ string: text });
    else if (navigator.clipboard) await navigator.clipboard.writeText(text);
    else copyWithoutTls(text);
    return true;
  } catch (error) {
    console.warn('Panoya yazılamadı:', error);
    return false;
  }
}

/** Without TLS a page has no clipboard, but it may say what a copy holds. */
function copyWithoutTls(text: string): void {
  function handOver(event: ClipboardEvent) {
    event.clipboardData?.setData('text/plain', text);
    event.preventDefault();
  }
  document.addEventListener('copy', handOver);
  const isCopied = document.execCommand('copy');
  document.removeEventListener('copy', handOver);
  if (!isCopied) throw new Error('execCommand');
}

/** Empty when there is no text, or none may be read. */
export async function pasteText(): Promise<string> {
  try {
    // In a browser the plugin may answer with the page's markup instead of its text.
    if (!Capacitor.isNativePlatform()) return await navigator.clipboard.readText();
    const { type, value } = await Clipboard.read();
    return type.startsWith('text/') ? value : '';
  } catch {
    return '';
  }
}
