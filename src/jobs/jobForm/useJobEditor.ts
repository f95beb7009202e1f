import { useEffect, useMemo, useRef, useState } from 'react';
import { useAppState, useBusiness } from '#/account/appState';
import { useTrades } from '#/account/useTrades';
import { contractAsOfNow } from '#/data/contractQueries';
import { quoteAsOfNow } from '#/data/quoteQueries';
import { useLive } from '#/data/useLive';
import {
  isSameJobForm,
  type JobForm,
  type JobFormProblem,
  jobFormTotal,
  type OpenedJobForm,
  openingJobForm,
  rebasedJobForm,
} from '#/jobs/jobForm/jobForm';
import {
  withMoreWork,
  withQuote,
  withSale,
  withVisitFee,
  withWarranty,
  withWorkAddedMeanwhile,
} from '#/jobs/jobForm/prefill';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { formatLira } from '#/kit/text/money';
import { contractIdFromVisitId } from '#/model/contract';
import { customerDevices } from '#/model/device';
import { type QuoteRecord, quoteNetTotal, quoteNumberLabel } from '#/model/quote';
import { maintenanceWorkKindsFor, workKindsForDevice } from '#/model/serviceCategories/lookups';
import { noticeWhileReturnable } from '#/model/withdrawalRight';
import { readStoredInt } from '#/platform/preferences';

export const lastWarrantyKey = (uid: string) => `sonGarantiAy_${uid}`;

/** The job as it is being written, with all that the page's sections show. */
export function useJobEditor(opened: OpenedJobForm) {
  const session = useAppState();
  const { repository } = session;
  const isTeam = useBusiness().isletme;
  const trades = useTrades();
  const allDevices = useLive(session.devices);
  const devices = useMemo(
    () => customerDevices(allDevices ?? [], opened.customerId),
    [allDevices, opened.customerId],
  );
  const vocabularyOf = (deviceId: string | null | undefined) => {
    const device = devices.find((one) => one.id === deviceId);
    return {
      workKinds: workKindsForDevice(trades, device),
      maintenanceWorkKinds: maintenanceWorkKindsFor(trades, device),
    };
  };

  const isNew = !opened.job;
  const isOwnWork = isTeam && opened.appointment !== undefined && opened.appointment.durum !== 'tamam';
  const [{ first, form }, setForms] = useState(() => {
    const deviceId = opened.job?.cihazId ?? opened.deviceId ?? opened.appointment?.cihazId;
    const opening = openingJobForm(opened, vocabularyOf(deviceId), isTeam, new Date());
    return { first: opening, form: opening };
  });
  const [problem, setProblem] = useState<JobFormProblem | null>(null);
  const [paidOnSale, setPaidOnSale] = useState(false);
  const [quote, setQuote] = useState<QuoteRecord>();
  const filling = useRef<Promise<void>>(undefined);

  // Read while the form stands open; what is filled in doesn't count as typed.
  useEffect(() => {
    if (!isNew) return;
    let isOpen = true;
    const fillIn = (fill: (form: JobForm) => JobForm) => {
      if (!isOpen) return;
      setForms(({ first, form }) => {
        const filled = fill(first);
        return { first: filled, form: form === first ? filled : fill(form) };
      });
    };
    const { teklifId = null, verilenTeklifId = null, id: visitId = '' } = opened.appointment ?? {};
    const quoteId = teklifId ?? verilenTeklifId;
    const contractId = teklifId ? null : contractIdFromVisitId(visitId);
    filling.current = Promise.all([
      quoteId ? quoteAsOfNow(repository, quoteId) : null,
      contractId ? contractAsOfNow(repository, contractId) : null,
    ])
      .then(([quote, contract]) => {
        if (!isOpen) return;
        const isSoldForThisDay = quote?.durum === 'kabul' && quote.randevuId === visitId;
        if (quote && teklifId) {
          const isSale = isTeam && isSoldForThisDay;
          setPaidOnSale(isSale);
          setQuote(quote);
          fillIn((form) => withQuote(isSale ? withSale(form) : form, quote));
        } else if (quote && isSoldForThisDay) {
          setQuote(quote);
          fillIn((form) => withMoreWork(form, quote, contract));
        } else if (contract) fillIn((form) => withVisitFee(form, contract));
      })
      .catch((error) => console.error('İşin teklifi ya da sözleşmesi okunamadı: ', error));
    readStoredInt(lastWarrantyKey(repository.person.id))
      .then((months) => {
        if (!isOpen) return;
        setForms((forms) => {
          if (!isSameJobForm(forms.form, forms.first)) return forms;
          const filled = withWarranty(forms.first, months);
          return { first: filled, form: filled };
        });
      })
      .catch(() => {});
    return () => {
      isOpen = false;
    };
    // Once for each page; what it was opened with stays the same visit.
  }, []);

  const givenQuoteId = opened.appointment?.verilenTeklifId;
  const [filledInQuoteId] = useState(givenQuoteId);
  useEffect(() => {
    if (!isNew || !givenQuoteId || givenQuoteId === filledInQuoteId) return;
    let isOpen = true;
    Promise.all([quoteAsOfNow(repository, givenQuoteId), filling.current]).then(
      ([quote]) => {
        if (!isOpen || quote?.durum !== 'kabul' || quote.randevuId !== opened.appointment?.id) return;
        setQuote(quote);
        setForms(({ first, form }) => ({ first, form: withWorkAddedMeanwhile(form, quote) }));
        showSnackMessage(
          `${quoteNumberLabel(quote)} bu ziyarette yapılacak: ${formatLira(quoteNetTotal(quote))} tutara eklendi.`,
        );
      },
      (error) => console.error('İşe eklenen teklif okunamadı: ', error),
    );
    return () => {
      isOpen = false;
    };
  }, [givenQuoteId]);

  useEffect(() => {
    if (!opened.job) return;
    const latest = openingJobForm(opened, vocabularyOf(opened.job.cihazId), isTeam, new Date());
    setForms(({ first, form }) => ({ first: latest, form: rebasedJobForm(form, first, latest) }));
  }, [opened.job]);

  return {
    opened,
    isNew,
    isTeam,
    /** A team's visit that no technician has ended: whoever writes the job did it himself. */
    isOwnWork,
    devices,
    device: devices.find((one) => one.id === form.cihazId),
    workKinds: [...new Set([...vocabularyOf(form.cihazId).workKinds, ...form.kinds])],
    form,
    total: jobFormTotal(form),
    /** The work was sold before, and its money is taken there. */
    paidOnSale,
    /** The work brings what was bought. */
    notice: quote && noticeWhileReturnable(quote, new Date(), form.tarih),
    problem,
    setProblem,
    change(changes: Partial<JobForm>) {
      setForms((forms) => ({ ...forms, form: { ...forms.form, ...changes } }));
      setProblem(null);
    },
    isDirty: () => !isSameJobForm(form, first),
  };
}
export type JobEditor = ReturnType<typeof useJobEditor>;
