import { TopBar } from '#/kit/frames/TopBar';
import type { QuoteEditorProps } from '#/quotes/pages';

export function QuoteEditorPage({ quote, isRevision }: QuoteEditorProps) {
  return <TopBar title={quote && !isRevision ? 'Teklifi düzenle' : 'Yeni teklif'} />;
}
