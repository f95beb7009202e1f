/*
 * Builds the input for a service form PDF from invented customer and job data and the settings
 * being edited. Job and customer go through the same model readers as stored records, so the
 * builder gets complete records. The typed settings are laid over the business record in a copy,
 * which leaves the real one as it was.
 */
import type { ServiceForm } from '#/field/formpdf/buildServiceFormPdf';
import { customer } from '#/model/customer';
import { job } from '#/model/job';
import type { TradeExamples } from '#/model/serviceCategories/serviceCategory';
import type { UserRecord } from '#/model/user';
import {
  type DocumentSettings,
  documentFieldChanges,
  serviceFormChanges,
} from '#/settings/documentTexts/documentSettings';

interface Sample {
  business: UserRecord;
  /** As typed, not saved yet. */
  typed: DocumentSettings;
  /**
   * Supplies the work title and the material of the sample job.
   */
  examples: TradeExamples;
  now: Date;
}

/** A made-up job on the form, as it would be printed with the settings on screen. */
export function sampleServiceForm({ business, typed, examples, now }: Sample): ServiceForm {
  const someone = { ad: 'Ayşe Yılmaz', tel: '0500 000 00 00', adres: 'Örnek Mah. 1. Sok. No 1' };
  // The examples are one text with commas between them; the first is enough for a line on the
  // form. split() gives at least one part, so the index is sure to hit.
  const material = {
    ad: examples.materials.split(',')[0]!.trim(),
    miktar: 1,
    birim: 'adet',
    birimFiyat: 500,
  };
  return {
    job: job.read(
      'ornek',
      {
        musteriId: 'ornek',
        islemler: [examples.workTitle],
        ariza: 'Müşterinin şikâyeti burada yazar.',
        not: 'Yapılan işlem ve tespitler burada yazar.',
        iscilik: 1500,
        malzemeler: [material],
        garantiAy: 6,
      },
      now,
    ),
    formNo: 0,
    business: { ...business, ...documentFieldChanges(business, typed), ...serviceFormChanges(typed) },
    customer: customer.read('ornek', someone, now),
    customerOnRecord: { ...someone, isletme: false },
  };
}
