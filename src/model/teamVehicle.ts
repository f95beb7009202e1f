import { comparePlain } from '#/kit/text/order';
import { Field, type RecordOf, record, textOr, texts, typedText } from '#/model/record';
import type { StockCustodyRecord } from '#/model/stockCustody';
import { serverTime, type Write } from '#/model/writes';

/** A vehicle that several technicians work from; its material belongs to the vehicle. */
export const teamVehicle = record({
  ad: textOr('Ekip aracı'),
  plaka: typedText,
  uyeler: new Field((stored, now, document) => texts.read(stored, now, document).filter((uid) => uid !== '')),
});
export type TeamVehicle = RecordOf<typeof teamVehicle>;

/** Names the vehicle wherever a holder of material is named; a technician's own vehicle has his uid. */
export const vehicleDepotId = (vehicleId: string) => `arac_${vehicleId}`;

export const isTeamVehicleKey = (holderId: string) => holderId.startsWith('arac_') && holderId.length > 5;

/** A technician has one vehicle; should more list him, all phones must pick the same. */
export const vehicleOfMember = (vehicles: readonly TeamVehicle[], uid: string): TeamVehicle | undefined =>
  vehicles.filter((one) => one.uyeler.includes(uid)).sort((a, b) => comparePlain(a.id, b.id))[0];

/** "Ali, Can"; null when no member is known. */
export function teamVehicleMemberNames(
  { uyeler }: Pick<TeamVehicle, 'uyeler'>,
  staffNames: ReadonlyMap<string, string>,
  withoutUid = '',
): string | null {
  const names = uyeler.filter((uid) => uid !== withoutUid).flatMap((uid) => staffNames.get(uid) ?? []);
  return names.sort(comparePlain).join(', ') || null;
}

/** Also when more was used than delivered: that has to be settled first. */
export const holdsMaterial = (custody: StockCustodyRecord | null) =>
  custody !== null && Object.keys(custody.kalemler).length > 0;

/** Without a technician nobody could bring back what lies in it. */
export const isVehicleRemovable = (
  selected: ReadonlySet<string>,
  technicians: readonly string[],
  custody: StockCustodyRecord | null,
) => !technicians.some((uid) => selected.has(uid)) && !holdsMaterial(custody);

interface VehicleSave {
  vehicle: TeamVehicle;
  /** As it was when the editor opened; none for a new one. */
  opened: TeamVehicle | undefined;
  /** All vehicles as they are now. */
  vehicles: readonly TeamVehicle[];
  /** Uids of the present staff; former colleagues fall off every list that is written. */
  staff: ReadonlySet<string>;
  by: string;
  pathOf: (vehicleId: string) => string;
}

/**
 * What somebody changed and nothing else. A technician has one vehicle: those who get into this one leave all others
 * with the same write.
 */
export function teamVehicleWrites({ vehicle, opened, vehicles, staff, by, pathOf }: VehicleSave): Write[] {
  const written = { guncelleme: serverTime, yazan: by };
  // Their order says nothing.
  const ofStaff = (members: readonly string[]) => members.filter((uid) => staff.has(uid)).sort();
  const uyeler = ofStaff(vehicle.uyeler);
  const saved = { ...vehicle, uyeler };
  const changes = opened
    ? teamVehicle.edited({ ...opened, uyeler: ofStaff(opened.uyeler) }, saved)
    : { ...teamVehicle.whole(saved), olusturma: serverTime };
  const moved = changes.uyeler ? uyeler : [];
  const left = vehicles.filter(
    (other) => other.id !== vehicle.id && other.uyeler.some((uid) => moved.includes(uid)),
  );
  const path = pathOf(vehicle.id);
  const fields = { ...changes, ...written };
  return [
    ...left.map((other) => ({
      path: pathOf(other.id),
      update: { uyeler: ofStaff(other.uyeler).filter((uid) => !moved.includes(uid)), ...written },
    })),
    opened ? { path, update: fields } : { path, set: fields },
  ];
}
