import { useEffect, useState } from 'react';
import { useBusiness } from '#/account/appState';
import { useDevicesOfCustomer } from '#/account/useDevicesOfCustomer';
import { useKeptForm } from '#/account/useKeptForm';
import { useTrades } from '#/account/useTrades';
import {
  isSameJobForm,
  type JobForm,
  type JobFormProblem,
  jobFormTotal,
  type OpenedJobForm,
  openingJobForm,
  rebasedJobForm,
  whatWasDone,
} from '#/jobs/jobForm/jobForm';
import { useJobPrefill } from '#/jobs/jobForm/useJobPrefill';
import { mergedJobGoods } from '#/jobs/mergedGoods';
import type { LineItem } from '#/model/lineItem';
import { maintenanceWorkKindsFor, workKindsForDevice } from '#/model/serviceCategories/lookups';
import { noticeWhileReturnable } from '#/model/withdrawalRight';

/** The job as it is being written, with all that the page's sections show. */
export function useJobEditor(opened: OpenedJobForm) {
  const isTeam = useBusiness().isletme;
  const trades = useTrades();
  const { devices } = useDevicesOfCustomer(opened.customerId);
  const vocabularyOf = (deviceId: string | null | undefined) => {
    const device = devices.find((one) => one.id === deviceId);
    return {
      workKinds: workKindsForDevice(trades, device),
      maintenanceWorkKinds: maintenanceWorkKindsFor(trades, device),
    };
  };

  const isNew = !opened.job;
  const isSelfDone = isTeam && opened.appointment !== undefined && opened.appointment.durum !== 'tamam';
  const [{ first, form }, setForms] = useState(() => {
    const deviceId = opened.job?.cihazId ?? opened.deviceId ?? opened.appointment?.cihazId;
    const opening = openingJobForm(opened, vocabularyOf(deviceId), isTeam, new Date());
    return { first: opening, form: opening };
  });
  const [problem, setProblem] = useState<JobFormProblem | null>(null);
  const { quote, paidOnSale, isComplete } = useJobPrefill(opened, setForms);
  const isDirty = () => !isSameJobForm(form, first);
  function change(changes: Partial<JobForm>) {
    setForms((forms) => ({ ...forms, form: { ...forms.form, ...changes } }));
    setProblem(null);
  }
  const { malzemeler, iscilik } = first;
  const record = opened.appointment?.id ?? `${opened.customerId}.${opened.deviceId ?? ''}`;
  useKeptForm(isNew && isComplete ? `is.${record}` : undefined, {
    first,
    form,
    isDirty,
    change,
    together: whatWasDone,
    day: 'tarih',
    over: { malzemeler, iscilik },
  });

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
    isSelfDone,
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
    change,
    /** Of the goods as they were when somebody began with them: a sheet may have stood open since. */
    changeGoods(malzemeler: LineItem[], before: readonly LineItem[]) {
      setForms(({ first, form }) => ({
        first,
        form: { ...form, malzemeler: mergedJobGoods(malzemeler, before, form.malzemeler) },
      }));
      setProblem(null);
    },
    isDirty,
  };
}
export type JobEditor = ReturnType<typeof useJobEditor>;
