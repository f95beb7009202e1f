import { useAppState } from '#/account/appState';
import { useTrades } from '#/account/useTrades';
import { goToVisit } from '#/data/appointmentWrites';
import { finishSurvey, openSurveyNoteSheet } from '#/field/finish/finishSurvey';
import { isRepeatedTap, rememberTap } from '#/field/home/repeatedTap';
import { setOutQuestions } from '#/field/home/setOutQuestions';
import { tellCustomerOnTheWay } from '#/field/home/tellCustomerOnTheWay';
import { ownVisitAsItStands } from '#/field/ownVisitAsItStands';
import { finishJobPage } from '#/field/pages';
import { confirmAction } from '#/kit/dialogs/confirmAction';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { pushScreen } from '#/kit/pages/pageStack';
import { usePage } from '#/kit/pages/usePage';
import type { AppointmentRecord } from '#/model/appointment';
import { isSurveyAppointment, isUnderway } from '#/model/appointmentState';
import type { MaterialRequestRecord } from '#/model/materialRequest';

/** The one large button of a job: takes it a step further. */
export function useAdvanceFieldJob(job: AppointmentRecord, requests: readonly MaterialRequestRecord[]) {
  const { repository, ownJobs } = useAppState();
  const trades = useTrades();
  const page = usePage();

  async function setOut() {
    const others = (ownJobs.value?.records ?? []).filter((one) => one.id !== job.id && isUnderway(one));
    const questions = setOutQuestions(job, { others, requests, now: new Date() });
    for (const question of questions) {
      const isSure = await confirmAction({ ...question, destructive: false });
      if (!isSure || !page.isOpen()) return;
    }
    if (questions.length > 0 && !(await ownVisitAsItStands(repository, job.id))) return;
    rememberTap(job.id);
    goToVisit(repository, job, 'yolda', ownJobs.value?.records);
    if (job.musteriTel) {
      showSnackMessage('Yola çıktın.', 'Müşteriye haber ver', () =>
        tellCustomerOnTheWay(job, repository.business),
      );
    }
  }

  async function endSurvey() {
    const note = await openSurveyNoteSheet(job.id, trades);
    if (note === undefined || !page.isOpen()) return;
    void finishSurvey(repository, job.id, note);
    showSnackMessage('Keşif bitti; ofis malzeme listesiyle iş randevusu verecek.');
  }

  async function finishJob() {
    const isFinished = await pushScreen(finishJobPage, { appointmentId: job.id });
    if (isFinished) showSnackMessage('İş son kontrole gönderildi.');
  }

  return async () => {
    if (isRepeatedTap(job.id)) return;
    if (job.durum === 'bekliyor') await setOut();
    else if (job.durum === 'yolda') goToVisit(repository, job, 'basladi');
    else if (job.durum === 'basladi') await (isSurveyAppointment(job) ? endSurvey() : finishJob());
  };
}
