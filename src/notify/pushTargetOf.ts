/** What a tapped push message asks to see; see `pendingHomeTarget`. */
export const pushTargetOf = ({ hedef, rota }: { [field: string]: unknown }): string | undefined =>
  [hedef, rota].map((value) => (typeof value === 'string' ? value.trim() : '')).find((value) => value !== '');
