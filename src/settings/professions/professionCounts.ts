/** "5 tür · 22 marka"; the way out for other brands is no brand. */
export function professionCountsLine(types: readonly string[], brands: readonly string[]): string {
  const parts = [];
  if (types.length > 0) parts.push(`${types.length} tür`);
  if (brands.length > 0) parts.push(`${brands.filter((brand) => brand !== 'Diğer').length} marka`);
  return parts.join(' · ');
}
