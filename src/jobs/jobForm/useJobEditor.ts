import { useEffect, useMemo, useRef, useState } from 'react';
import { useAppState, useBusiness } from '#/account/appState';
import { useTrades } from '#/account/useTrades';
import { contractOfVisit } from '#/data/contractQueries';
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
import { withMoreWork, withQuote, withSale, withVisitFee, withWarranty } from '#/jobs/jobForm/prefill';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { formatLira } from '#/kit/text/money';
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
  const fillIn = (fill: (form: JobForm) => JobForm) =>
    setForms(({ first, form }) => {
      const filled = fill(first);
      return { first: filled, form: form === first ? filled : fill(form) };
    });
  const { teklifId, verilenTeklifId, id: visitId = '' } = opened.appointment ?? {};
  useEffect(() => {
    if (!isNew) return;
    let isOpen = true;
    filling.current = Promise.all([
      teklifId ? quoteAsOfNow(repository, teklifId) : null,
      teklifId ? null : contractOfVisit(repository, visitId),
    ])
      .then(([quote, contract]) => {
        if (!isOpen) return;
        if (contract) fillIn((form) => withVisitFee(form, contract));
        if (!quote) return;
        const isSale = isTeam && quote.durum === 'kabul' && quote.randevuId === visitId;
        setPaidOnSale(isSale);
        setQuote(quote);
        fillIn((form) => withQuote(isSale ? withSale(form) : form, quote));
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

  // Agreed on at the customer's: before the form was opened, or by a colleague while it is being written.
  const [knownBefore] = useState(verilenTeklifId);
  useEffect(() => {
    if (!isNew || teklifId || !verilenTeklifId) return;
    let isOpen = true;
    Promise.all([quoteAsOfNow(repository, verilenTeklifId), filling.current])
      .then(([quote]) => {
        if (!isOpen || quote?.durum !== 'kabul' || quote.randevuId !== visitId) return;
        setQuote(quote);
        fillIn((form) => withMoreWork(form, quote));
        if (verilenTeklifId === knownBefore) return;
        const amount = formatLira(quoteNetTotal(quote));
        showSnackMessage(`${quoteNumberLabel(quote)} bu ziyarette yapılacak: ${amount} tutara eklendi.`);
      })
      .catch((error) => console.error('Ziyarette verilen teklif okunamadı: ', error));
    return () => {
      isOpen = false;
    };
  }, [verilenTeklifId]);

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
