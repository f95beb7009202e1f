import type { AppointmentRecord } from '#/model/appointment';
import type { MaterialLine } from '#/model/materialLine';

export interface MaterialsSection {
  title: string;
  /** Instead of lines. */
  note: string;
  lines: readonly MaterialLine[];
}

/** What the technician wrote down; until he did, what was planned. */
export function usedMaterialsSection({
  kullanilan,
  malzemeListesi,
}: Pick<AppointmentRecord, 'kullanilan' | 'malzemeListesi'>): MaterialsSection | undefined {
  if (kullanilan) {
    return { title: 'Kullanılan malzeme', note: 'Usta malzeme kullanmadığını yazdı.', lines: kullanilan };
  }
  return malzemeListesi.length > 0 ? { title: 'Malzeme', note: '', lines: malzemeListesi } : undefined;
}
