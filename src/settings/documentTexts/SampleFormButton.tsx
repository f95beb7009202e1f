/*
 * A button that opens a PDF preview of a made-up service form, built from the settings as they
 * stand on screen. Nothing is stored on the way: the typed values go straight into the sample
 * form, and that into the PDF builder.
 */
import Button from '@mui/material/Button';
import { useBusiness } from '#/account/appState';
import { useTrades } from '#/account/useTrades';
import { buildServiceFormPdf } from '#/field/formpdf/buildServiceFormPdf';
import { pushScreen } from '#/kit/pages/pageStack';
import { pdfPreviewPage } from '#/kit/pdf/pages';
import { tradeExampleTexts } from '#/model/serviceCategories/lookups';
import type { DocumentSettings } from '#/settings/documentTexts/documentSettings';
import { sampleServiceForm } from '#/settings/documentTexts/sampleServiceForm';
import IconPreview from '~icons/ic/outline-preview';

/** Shows what the typed texts look like on paper, before they are saved. */
export function SampleFormButton({ typed }: { typed: DocumentSettings }) {
  const business = useBusiness();
  // Work title and materials from the user's own trades, so the sample resembles a job of his.
  const examples = tradeExampleTexts(useTrades());
  const previewSampleServiceForm = () =>
    pushScreen(pdfPreviewPage, {
      title: 'Örnek servis formu',
      fileName: 'ornek-servis-formu.pdf',
      notice: 'Bu bir örnektir; müşteriye gönderilmez.',
      // Handed over as a function, so the form is put together, and its time taken, when the
      // preview calls it and not when the button is drawn.
      build: () => buildServiceFormPdf(sampleServiceForm({ business, typed, examples, now: new Date() })),
    });
  return (
    <Button startIcon={<IconPreview />} onClick={previewSampleServiceForm}>
      Örneği gör
    </Button>
  );
}
