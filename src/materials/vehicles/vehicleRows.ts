import { formatQuantityWithUnit } from '#/kit/text/numbers';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import type { MaterialLine } from '#/model/materialLine';
import type { MaterialRequestRecord } from '#/model/materialRequest';
import { materialRequestConcerns } from '#/model/materialRequestState';
import { computeRestockLines, incomingQuantities } from '#/model/restock';
import type { TeamMember } from '#/model/rights';
import type { StockCardRecord } from '#/model/stockCard';
import type { StockCustodyRecord } from '#/model/stockCustody';
import {
  isTeamVehicleKey,
  type TeamVehicle,
  teamVehicleMemberNames,
  vehicleDepotId,
  vehicleOfMember,
} from '#/model/teamVehicle';
import type { VehicleLevels } from '#/model/vehicleLevels';

/** "Bakır boru 2,5 metre, Filtre 3 adet" */
export const linesText = (lines: readonly MaterialLine[]) =>
  lines.map(({ ad, birim, miktar }) => `${ad} ${formatQuantityWithUnit(birim, miktar)}`.trim()).join(', ');

export interface VehicleSources {
  technicians: readonly TeamMember[];
  /** By uid, also of those who have left. */
  staffNames: ReadonlyMap<string, string>;
  vehicles: readonly TeamVehicle[];
  /** The next three by holder. */
  custody: ReadonlyMap<string, StockCustodyRecord>;
  levels: ReadonlyMap<string, VehicleLevels>;
  requests: readonly MaterialRequestRecord[];
  /** Products that nobody needs any more. */
  archive: readonly StockCardRecord[];
}

export interface VehicleRow {
  holderId: string;
  title: string;
  detail: string;
  /** Products below their minimum that nobody has asked for yet. */
  missing: number;
}

/** Vehicles of teams, and those that one technician has for himself; of former ones while something is left there. */
export function vehicleRows(sources: VehicleSources): { shared: VehicleRow[]; own: VehicleRow[] } {
  const { technicians, staffNames, vehicles, custody } = sources;
  const content = (holderId: string) => linesText(custody.get(holderId)?.lines ?? []) || 'Araçta malzeme yok';

  const shared = vehicles.map((vehicle) => {
    const holderId = vehicleDepotId(vehicle.id);
    const members = teamVehicleMemberNames(vehicle, staffNames) ?? 'Usta bağlanmadı';
    return {
      holderId,
      title: joinNonBlankWithDot([vehicle.ad, vehicle.plaka]),
      detail: `${members} · ${content(holderId)}`,
      missing: vehicleRestockCount(sources, holderId, vehicle.uyeler),
    };
  });

  const own = technicians.flatMap(({ uid, ad }) => {
    const vehicle = vehicleOfMember(vehicles, uid);
    // He works from the team's vehicle; his own is worth a row only while something lies in it.
    if (vehicle && !custody.get(uid)?.lines.length) return [];
    return {
      holderId: uid,
      title: ad,
      detail: vehicle ? `${vehicle.ad} ekip aracında · üzerinde kalan: ${content(uid)}` : content(uid),
      missing: vehicleRestockCount(sources, uid, vehicle ? [] : [uid]),
    };
  });

  const former = [...custody.values()].filter(
    ({ id, lines }) =>
      lines.length > 0 && !isTeamVehicleKey(id) && !technicians.some(({ uid }) => uid === id),
  );
  const leftBehind = former.map(({ id, ustaAd }) => ({
    holderId: id,
    title: staffNames.get(id) ?? (ustaAd || 'Usta'),
    detail: `Artık usta değil · üzerinde kalan: ${content(id)}`,
    missing: 0,
  }));
  return { shared, own: [...own, ...leftBehind] };
}

function vehicleRestockCount(
  { custody, levels, requests, archive }: VehicleSources,
  holderId: string,
  members: readonly string[],
): number {
  const target = levels.get(holderId);
  if (!target) return 0;
  const concerning = requests.filter((one) => materialRequestConcerns(one, holderId, members));
  const held = custody.get(holderId) ?? null;
  return computeRestockLines(held, target, incomingQuantities(concerning), archive).length;
}
