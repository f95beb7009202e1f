import { comparePlain } from '#/kit/text/order';
import { Field, type RecordOf, record, text, textOr, texts } from '#/model/record';

/** A vehicle that several technicians work from; its material belongs to the vehicle. */
export const teamVehicle = record({
  ad: textOr('Ekip aracı'),
  plaka: text,
  uyeler: new Field((stored, now, document) => texts.read(stored, now, document).filter((uid) => uid !== '')),
});
export type TeamVehicle = RecordOf<typeof teamVehicle>;

/** Names the vehicle wherever a holder of material is named; a technician's own vehicle has his uid. */
export const vehicleDepotId = (vehicleId: string) => `arac_${vehicleId}`;

/** A technician has one vehicle; should more list him, all phones must pick the same. */
export const vehicleOfMember = (vehicles: readonly TeamVehicle[], uid: string): TeamVehicle | undefined =>
  vehicles.filter((one) => one.uyeler.includes(uid)).sort((a, b) => comparePlain(a.id, b.id))[0];
