import { type Dispatch, type SetStateAction, useEffect, useState } from 'react';
import { useAppState, useBusiness } from '#/account/appState';
import { contractOfVisit } from '#/data/contractQueries';
import { quoteAsOfNow } from '#/data/quoteQueries';
import { isSameJobForm, type JobForm, type OpenedJobForm } from '#/jobs/jobForm/jobForm';
import { withMoreWork, withQuote, withSale, withVisitFee, withWarranty } from '#/jobs/jobForm/prefill';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { formatLira } from '#/kit/text/money';
import { isSaleOfVisit, type QuoteRecord, quoteNetTotal, quoteNumberLabel } from '#/model/quote';
import { readStoredInt } from '#/platform/preferences';

export const lastWarrantyKey = (uid: string) => `sonGarantiAy_${uid}`;

interface Forms {
  /** Without what was typed since. */
  first: JobForm;
  form: JobForm;
}

/** Reads what a new job is known to hold, and fills it in while the form stands open. */
export function useJobPrefill(
  { job, appointment }: OpenedJobForm,
  setForms: Dispatch<SetStateAction<Forms>>,
) {
  const { repository } = useAppState();
  const isTeam = useBusiness().isletme;
  const { teklifId, verilenTeklifId, id: visitId = '' } = appointment ?? {};
  const [quote, setQuote] = useState<QuoteRecord>();
  const [paidOnSale, setPaidOnSale] = useState(false);
  const [isFilled, setFilled] = useState(false);
  const fillIn = (fill: (form: JobForm) => JobForm) =>
    setForms(({ first, form }) => {
      const filled = fill(first);
      return { first: filled, form: form === first ? filled : fill(form) };
    });

  useEffect(() => {
    if (job) return;
    let isOpen = true;
    const warranty = readStoredInt(lastWarrantyKey(repository.person.id))
      .then((months) => {
        if (!isOpen) return;
        setForms((forms) => {
          if (!isSameJobForm(forms.form, forms.first)) return forms;
          const filled = withWarranty(forms.first, months);
          return { first: filled, form: filled };
        });
      })
      .catch(() => {});
    Promise.all([
      teklifId ? quoteAsOfNow(repository, teklifId) : null,
      teklifId ? null : contractOfVisit(repository, visitId),
    ])
      .then(([quote, contract]) => {
        if (!isOpen) return;
        if (contract) fillIn((form) => withVisitFee(form, contract));
        if (!quote) return;
        const isSale = isTeam && isSaleOfVisit(quote, visitId);
        setPaidOnSale(isSale);
        setQuote(quote);
        fillIn((form) => withQuote(isSale ? withSale(form) : form, quote));
      })
      .catch((error) => console.error('İşin teklifi ya da sözleşmesi okunamadı: ', error))
      .then(() => warranty)
      .finally(() => isOpen && setFilled(true));
    return () => {
      isOpen = false;
    };
    // Once for each page; what it was opened with stays the same visit.
  }, []);

  // Agreed on at the customer's: before the form was opened, or by a colleague while it is being written. It is added
  // to the visit's own fee.
  const [knownBefore] = useState(verilenTeklifId);
  const [awaitsMoreWork, setAwaitsMoreWork] = useState(!teklifId && Boolean(verilenTeklifId));
  useEffect(() => {
    if (!isFilled || teklifId || !verilenTeklifId) return;
    let isOpen = true;
    quoteAsOfNow(repository, verilenTeklifId)
      .then((quote) => {
        if (!isOpen || !quote || !isSaleOfVisit(quote, visitId)) return;
        setQuote(quote);
        fillIn((form) => withMoreWork(form, quote));
        if (verilenTeklifId === knownBefore) return;
        const amount = formatLira(quoteNetTotal(quote));
        showSnackMessage(`${quoteNumberLabel(quote)} bu ziyarette yapılacak: ${amount} tutara eklendi.`);
      })
      .catch((error) => console.error('Ziyarette verilen teklif okunamadı: ', error))
      .finally(() => isOpen && setAwaitsMoreWork(false));
    return () => {
      isOpen = false;
    };
  }, [isFilled, verilenTeklifId]);

  return {
    quote,
    paidOnSale,
    /** Nothing more is added but what others agree on from now on. */
    isComplete: isFilled && !awaitsMoreWork,
  };
}
