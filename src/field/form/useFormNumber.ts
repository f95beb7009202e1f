import { useEffect, useRef, useState } from 'react';
import { useAppState } from '#/account/appState';
import { ensureServiceFormNumber } from '#/data/serviceFormNumber';
import { usePage } from '#/kit/pages/usePage';
import type { JobRecord } from '#/model/job';
import { onConnection } from '#/platform/connection';

/** The number of the job's form, which it gets when the form is first opened. */
export function useFormNumber(job: JobRecord) {
  const { repository } = useAppState();
  const { isOpen } = usePage();
  const [given, setGiven] = useState<number>();
  const [failed, setFailed] = useState(false);
  const wasAsked = useRef(false);
  const formNo = job.formNo ?? given;

  async function assignServiceFormNumber() {
    setFailed(false);
    const number = await ensureServiceFormNumber(repository, job);
    if (!isOpen()) return;
    setGiven(number);
    setFailed(number === undefined);
  }

  useEffect(() => {
    if (formNo || job.iptal || wasAsked.current) return;
    // Counting on the phone, a second request would use up a second number.
    wasAsked.current = true;
    void assignServiceFormNumber();
  });

  useEffect(() => {
    if (failed) return onConnection(() => void assignServiceFormNumber());
  });

  return { formNo, failed, retry: assignServiceFormNumber };
}
