import type { SessionState } from '#/account/SessionState';
import { customerPage } from '#/customers/pages';
import { jobReviewPage } from '#/field/pages';
import { appointmentPage } from '#/jobs/pages';
import { openFollowUpJobEditor, planSale } from '#/jobs/planWork';
import { pushScreen } from '#/kit/pages/pageStack';
import type { PipelineTarget } from '#/model/workPipeline';
import { technicianEarningsPage } from '#/payroll/pages';
import { quotePage } from '#/quotes/pages';

/** Work moves on by its own steps: a card only leads to where they are taken. */
export function openPipelineTarget(session: SessionState, { id, kind }: PipelineTarget): unknown {
  switch (kind) {
    case 'planTeklif': {
      const sale = session.salesAwaitingAppointment.value.find((one) => one.id === id);
      return sale ? planSale(session, sale) : pushScreen(quotePage, { quoteId: id });
    }
    case 'planKesif': {
      const survey = session.surveysAwaitingJob.value.find((one) => one.id === id);
      return survey
        ? openFollowUpJobEditor(session, survey)
        : pushScreen(appointmentPage, { appointmentId: id });
    }
    case 'randevu':
      return pushScreen(appointmentPage, { appointmentId: id });
    case 'kontrol':
      return pushScreen(jobReviewPage, { appointmentId: id });
    case 'teklif':
      return pushScreen(quotePage, { quoteId: id });
    case 'is':
      return pushScreen(customerPage, { customerId: id });
    case 'hakedis':
      return pushScreen(technicianEarningsPage);
  }
}
