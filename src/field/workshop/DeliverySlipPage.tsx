import { useAppState, useBusiness } from '#/account/appState';
import { watchWorkshopIntake } from '#/data/customerQueries';
import { useWatch } from '#/data/useWatch';
import { deliverySlip } from '#/field/workshop/deliverySlip';
import { PdfPreviewPage } from '#/kit/pdf/PdfPreviewPage';
import type { WorkshopIntake } from '#/model/workshopIntake';

/** The customer's paper. Of a device taken in without a connection it gets its number while it is open. */
export function DeliverySlipPage({ intake }: { intake: WorkshopIntake }) {
  const { repository } = useAppState();
  const business = useBusiness();
  const { value } = useWatch(() => watchWorkshopIntake(repository, intake.id), [repository, intake.id]);
  const latest = value ?? intake;
  return <PdfPreviewPage key={latest.no} {...deliverySlip(latest, business)} />;
}
