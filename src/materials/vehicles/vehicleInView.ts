import { worksAsTechnician } from '#/model/rights';
import { isTeamVehicleKey, type TeamVehicle, vehicleDepotId, vehicleOfMember } from '#/model/teamVehicle';
import type { UserRecord } from '#/model/user';

export interface Technician {
  uid: string;
  ad: string;
}

interface SharedVehicle {
  isShared: true;
  holderId: string;
  name: string;
  vehicle: TeamVehicle;
  /** Whose material ends up in it. */
  members: readonly string[];
}

interface OwnVehicle {
  isShared: false;
  holderId: string;
  name: string;
  technician: Technician;
  /** He works from this one now; in his own lies only what is left from before. */
  sharedVehicle: TeamVehicle | undefined;
  /** He has left, or does something else now: the depot takes back what he has. */
  isFormer: boolean;
  members: readonly string[];
}

export type VehicleInView = SharedVehicle | OwnVehicle;

/** What a holder's id stands for. Null when the team's vehicle was removed. */
export function vehicleInView(
  holderId: string,
  vehicles: readonly TeamVehicle[],
  business: UserRecord,
  nameInBooks = '',
): VehicleInView | null {
  if (isTeamVehicleKey(holderId)) {
    const vehicle = vehicles.find(({ id }) => vehicleDepotId(id) === holderId);
    return vehicle ? { isShared: true, holderId, name: vehicle.ad, vehicle, members: vehicle.uyeler } : null;
  }
  const name = business.ekip[holderId]?.ad ?? (nameInBooks || 'Usta');
  const sharedVehicle = vehicleOfMember(vehicles, holderId);
  return {
    isShared: false,
    holderId,
    name,
    technician: { uid: holderId, ad: name },
    sharedVehicle,
    isFormer: !worksAsTechnician(business, holderId),
    members: sharedVehicle ? [] : [holderId],
  };
}
