export interface UnsentWork {
  /** Changes that the server hasn't answered. */
  writes: number;
  /** The phone has waited for the server for a while, also with changes from before a restart. */
  writesStuck: boolean;
  photos: number;
  /** May count photos whose record isn't saved yet, so it can be larger. */
  refusedPhotos: number;
}

export const hasPendingChanges = ({ writes, writesStuck, photos }: UnsentWork) =>
  writes > 0 || photos > 0 || writesStuck;

/** What the pill over the page says. */
export function unsentWorkText(
  { writes, writesStuck, photos, refusedPhotos }: UnsentWork,
  isHeldBack = false,
) {
  const refused = Math.min(refusedPhotos, photos);
  const sendable = photos - refused;
  const refusedPart = `${refused} fotoğraf gönderilemiyor (yetki yok)`;
  const atTheEnd = refused ? ` · ${refusedPart}` : '';
  if (writes > 0 || writesStuck) {
    const changes = writes > 0 ? `${writes} değişiklik` : 'bekleyen değişiklikler';
    const withPhotos = sendable ? `, ${sendable} fotoğraf` : '';
    if (isHeldBack)
      return { icon: 'refused', text: `Hesap açılınca ${changes}${withPhotos} gönderilecek` } as const;
    return { icon: 'offline', text: `Çevrimdışı · ${changes}${withPhotos} gönderilecek${atTheEnd}` } as const;
  }
  if (!sendable) return { icon: 'refused', text: refusedPart } as const;
  return { icon: 'upload', text: `${sendable} fotoğraf gönderilecek${atTheEnd}` } as const;
}
