import { type JobForm, jobFormTotal } from '#/jobs/jobForm/jobForm';
import { formatLira } from '#/kit/text/money';
import { isNotBlank } from '#/kit/text/phrases';

/**
 * What may have been forgotten on a visit: once its job is written, no list waits for an amount. The answer is whether
 * it stays open; who did the work himself may leave the price to others, else the visit goes on waiting for it.
 */
export function amountQuestion(form: JobForm, isSelfDone: boolean) {
  const total = jobFormTotal(form);
  if (total === 0) {
    return {
      title: 'Tutar yok mu?',
      text: `Müşteriden alınacak tutar yazılmadı. Ücretsizse (ör. garanti) "Tutar yok"u seç.${isSelfDone ? ' "Sonra" dersen son kontrolde yeniden sorulur.' : ''}`,
      answers: { 'Tutar yok': false, ...(isSelfDone && { Sonra: true }), 'Tutarı yaz': undefined },
    };
  }
  // Who has typed the labour, also a 0, or takes money has named the whole price.
  if (!isSelfDone || isNotBlank(form.iscilik) || form.payment.choice !== 'Sonra alınacak') return null;
  return {
    title: 'İşçilik yok mu?',
    text: `Yalnız malzeme yazıldı: ${formatLira(total)}. "Sonra" dersen malzemenin fiyatı da sonra yazılır.`,
    answers: { 'İşçilik yok': false, Sonra: true, 'İşçiliği yaz': undefined },
  };
}
