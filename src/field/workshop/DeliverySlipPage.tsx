import { useBusiness } from '#/account/appState';
import { useQuery } from '#/account/useQuery';
import { watchWorkshopIntake } from '#/data/customerQueries';
import { deliverySlip } from '#/field/workshop/deliverySlip';
import { PdfPreviewPage } from '#/kit/pdf/PdfPreviewPage';
import type { WorkshopIntake } from '#/model/workshopIntake';

/** The customer's paper. Of a device taken in without a connection it gets its number while it is open. */
export function DeliverySlipPage({ intake }: { intake: WorkshopIntake }) {
  const business = useBusiness();
  const { value } = useQuery(watchWorkshopIntake, intake.id);
  const latest = value ?? intake;
  return <PdfPreviewPage key={latest.no} {...deliverySlip(latest, business)} />;
}
