import { splitCommaList } from '#/kit/text/phrases';
import type { ProfessionRecord } from '#/model/profession';

/** Lists are typed with commas. */
export interface ProfessionForm {
  ad: string;
  turler: string;
  markalar: string;
  secenekEtiketi: string;
  secenekler: string;
  islemler: string;
  bakimAy: number;
}

export const professionForm = (edited?: ProfessionRecord): ProfessionForm => ({
  ad: edited?.ad ?? '',
  turler: (edited?.turler ?? []).join(', '),
  markalar: (edited?.markalar ?? []).join(', '),
  secenekEtiketi: edited?.secenekEtiketi ?? '',
  secenekler: (edited?.secenekler ?? []).join(', '),
  islemler: (edited?.islemler ?? ['Bakım', 'Montaj', 'Arıza', 'Keşif']).join(', '),
  bakimAy: edited?.bakimAy ?? 12,
});

/** What the form makes of a profession; a new one, without an id, sorts behind all others. */
export function professionOf(
  form: ProfessionForm,
  edited: ProfessionRecord | undefined,
  now: Date,
): ProfessionRecord {
  const brands = splitCommaList(form.markalar);
  return {
    id: edited?.id ?? '',
    ad: form.ad.trim(),
    turler: splitCommaList(form.turler),
    // Technicians always need a way out.
    markalar: brands.length > 0 ? [...new Set([...brands, 'Diğer'])] : [],
    secenekEtiketi: form.secenekEtiketi.trim(),
    secenekler: splitCommaList(form.secenekler),
    islemler: splitCommaList(form.islemler),
    bakimAy: form.bakimAy,
    sira: edited?.sira ?? Math.floor(now.getTime() / 1000),
  };
}
