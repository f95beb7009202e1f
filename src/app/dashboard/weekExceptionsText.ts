import type { LoadState } from '#/kit/loadState';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import type { ExceptionDigestSection } from '#/reports/exceptions/buildExceptionDigest';

const labels: Record<ExceptionDigestSection['key'], string> = {
  indirim: 'indirim',
  iptal: 'iptal',
  sayim: 'sayım farkı',
  fiyat: 'fiyat değişikliği',
  cikis: 'büyük ödeme',
  toptanci: 'yeni toptancı',
  satinalma: 'satın alma farkı',
};

/** "2 fiyat değişikliği · 1 büyük ödeme" */
export function weekExceptionsText(
  digest: LoadState<readonly Pick<ExceptionDigestSection, 'key' | 'items'>[]>,
): string {
  if (digest.phase === 'yukleniyor') return 'Son 7 gün hesaplanıyor…';
  if (digest.phase !== 'veri') return 'Son 7 gün okunamadı. İnternet bağlantını kontrol edip yenile.';
  const found = digest.value.filter(({ items }) => items.length > 0);
  if (found.length === 0) return 'Son 7 günde olağan dışı bir şey yok.';
  return joinNonBlankWithDot(found.map(({ key, items }) => `${items.length} ${labels[key]}`));
}
