/** "  34 abc  12" is "34 ABC 12". A plate has no Turkish letters. */
export const normalisedPlate = (typed: string) => typed.trim().replace(/\s+/g, ' ').toUpperCase();

interface VehicleForm {
  ad: string;
  plaka: string;
  uyeler: readonly string[];
}

/** What keeps a team's vehicle from being saved. */
export function vehicleProblem({ ad, plaka, uyeler }: VehicleForm): string | undefined {
  if (ad.trim() === '') return 'Aracın adını yaz (ör. Ekip 1).';
  if (ad.trim().length > 60) return 'Ad en çok 60 harf olur.';
  if (normalisedPlate(plaka).length > 20) return 'Plaka en çok 20 harf olur.';
  return uyeler.length > 20 ? 'Bir araca en çok 20 usta bağlanır.' : undefined;
}
