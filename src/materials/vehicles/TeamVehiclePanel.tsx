/*
 * Shows a shared vehicle's name, plate and members in a small panel. The same panel serves a
 * technician looking at his own vehicle and someone viewing it from outside: viewerUid is passed
 * on when the names are gathered, and it changes the wording around them.
 */
import Button from '@mui/material/Button';
import { useBusiness } from '#/account/appState';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { staffNamesOf } from '#/materials/vehicles/staffNamesOf';
import { type TeamVehicle, teamVehicleMemberNames } from '#/model/teamVehicle';
import IconTruck from '~icons/ic/outline-local-shipping';
import IconEdit from '~icons/ic/round-edit';
import styles from './TeamVehiclePanel.module.css';

interface TeamVehiclePanelProps {
  vehicle: TeamVehicle;
  /** The technician who looks at his own vehicle. */
  viewerUid?: string;
  /**
   * Without it the panel is read-only and shows no edit button.
   */
  onEdit?: () => void;
}

/** A vehicle that several technicians work from, and who they are. */
export function TeamVehiclePanel({ vehicle, viewerUid, onEdit }: TeamVehiclePanelProps) {
  const names = teamVehicleMemberNames(vehicle, staffNamesOf(useBusiness()), viewerUid);
  // Used when no names come back: for a viewer that means he is alone in the vehicle, otherwise
  // that nobody is assigned yet.
  const nobody = viewerUid ? 'araçta yalnız sen varsın' : 'henüz usta bağlanmadı';
  return (
    <div className={styles.panel}>
      <IconTruck aria-hidden />
      <span>
        <b>{joinNonBlankWithDot([vehicle.ad, vehicle.plaka])}</b>
        <small>
          {names ? `${viewerUid ? 'Seninle birlikte' : 'Ustalar'}: ${names}` : `Ekip aracı · ${nobody}`}
        </small>
      </span>
      {onEdit && (
        <Button startIcon={<IconEdit />} onClick={onEdit}>
          Düzenle
        </Button>
      )}
    </div>
  );
}
