import type { InstalledDevice } from '#/field/finish/installedDevice';
import type { MaterialLine } from '#/model/materialLine';

export interface FinishPhoto {
  id: string;
  /** Where it will lie in the file store. */
  yol: string;
  /** Milliseconds. */
  tarih: number;
}

export interface VehicleUse {
  line: MaterialLine;
  typed: string;
}

/** All that a technician types, draws and photographs while he finishes a job, as plain data that the phone keeps. */
export interface FinishForm {
  photos: readonly FinishPhoto[];
  /** By the question, see `questionKeys`: "evet", "hayir", or what was typed. */
  answers: Readonly<Record<string, string>>;
  /** What was typed for the lines of a delivery, by its request. A line that isn't there was used up. */
  used: Readonly<Record<string, Readonly<Record<number, string>>>>;
  vehicle: readonly VehicleUse[];
  devices: readonly InstalledDevice[];
  /** PNG in Base64, and who signed; "" without a signature. */
  signature: string;
  signer: string;
}

export const emptyFinishForm: FinishForm = {
  photos: [],
  answers: {},
  used: {},
  vehicle: [],
  devices: [],
  signature: '',
  signer: '',
};
