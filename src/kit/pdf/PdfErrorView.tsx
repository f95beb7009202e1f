import { useEffect } from 'react';
import { EmptyState } from '#/kit/views/EmptyState';
import IconPdf from '~icons/ic/outline-picture-as-pdf';

/** In the place of a document that can't be made or shown. */
export function PdfErrorView({ error }: { error: unknown }) {
  useEffect(() => console.error('PDF hazırlanamadı:', error), [error]);
  return (
    <EmptyState
      icon={IconPdf}
      title="PDF hazırlanamadı"
      message="Bağlantını kontrol edip sayfayı yeniden aç."
    />
  );
}
