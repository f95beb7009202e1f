import { useEffect } from 'react';
import { fetchCodeAnew } from '#/kit/pages/fetchCodeAnew';
import { RetryView } from '#/kit/views/RetryView';
import IconPdf from '~icons/ic/outline-picture-as-pdf';

/** In the place of a document that can't be made or shown, mostly because its writer didn't come. */
export function PdfErrorView({ error }: { error: unknown }) {
  useEffect(() => console.error('PDF hazırlanamadı:', error), [error]);
  return (
    <RetryView
      icon={IconPdf}
      title="PDF hazırlanamadı"
      message="Bağlantını kontrol edip yeniden dene."
      onRetry={fetchCodeAnew}
    />
  );
}
