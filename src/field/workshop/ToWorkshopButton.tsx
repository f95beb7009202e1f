import Button from '@mui/material/Button';
import { intakeFormPage } from '#/field/pages';
import { pushScreen } from '#/kit/pages/pageStack';
import type { AppointmentRecord } from '#/model/appointment';
import IconRepair from '~icons/ic/outline-home-repair-service';

/** For what can't be mended at the customer's. */
export const ToWorkshopButton = ({ job }: { job: AppointmentRecord }) => (
  <Button
    startIcon={<IconRepair />}
    onClick={() =>
      pushScreen(intakeFormPage, {
        customer: { id: job.musteriId, ad: job.musteriAd, tel: job.musteriTel },
        deviceId: job.cihazId,
        deviceTitle: job.cihazBaslik,
        appointmentId: job.id,
        complaint: job.aciklama,
      })
    }
  >
    Cihazı atölyeye al
  </Button>
);
