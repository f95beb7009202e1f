/*
 * Offers the request for extra material and leaves the whole flow to `requestExtraMaterial`, which
 * gets the session, the job, its known requests and the current page.
 */
import Button from '@mui/material/Button';
import { useAppState } from '#/account/appState';
import { requestExtraMaterial } from '#/field/finish/requestExtraMaterial';
import { useBusy } from '#/kit/controls/useBusy';
import { usePage } from '#/kit/pages/usePage';
import type { AppointmentRecord } from '#/model/appointment';
import type { MaterialRequestRecord } from '#/model/materialRequest';
import IconAdd from '~icons/ic/outline-add-box';

interface ExtraMaterialButtonProps {
  job: AppointmentRecord;
  requests: readonly MaterialRequestRecord[];
}

export function ExtraMaterialButton({ job, requests }: ExtraMaterialButtonProps) {
  const session = useAppState();
  const page = usePage();
  // The request runs through `runOnce`, and `isLooking` puts the button in its loading state, in
  // which it can't be pressed.
  const [isLooking, runOnce] = useBusy();
  return (
    <div>
      <Button
        startIcon={<IconAdd />}
        loading={isLooking}
        loadingPosition="start"
        onClick={() => runOnce(() => requestExtraMaterial(session, job, requests, page))}
      >
        Ek malzeme iste
      </Button>
    </div>
  );
}
