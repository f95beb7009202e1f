/** Asked before signing out; undefined when nothing waits. `isEmployee`: somebody else gives him his rights. */
export function unsentPhotosQuestion(pending: number, allRefused: number, isEmployee: boolean) {
  if (!pending) return undefined;
  const refused = Math.min(allRefused, pending);
  const waiting = pending - refused;
  const better = 'İnternete bağlanıp gönderilmesini beklemen daha iyi.';
  const title = waiting ? 'Gönderilmemiş fotoğraf var' : 'Gönderilemeyen fotoğraf var';
  if (!refused) {
    return {
      title,
      text: `${pending} fotoğraf henüz gönderilmedi. Çıkış yaparsan bu telefonda bekler, aynı hesapla yeniden girince gönderilir. ${better}`,
    };
  }
  const sentences = [
    waiting && `${waiting} fotoğraf henüz gönderilmedi.`,
    `${refused} fotoğraf gönderilemiyor: ${photoRefusalReason(isEmployee)}.`,
    `Çıkış yaparsan ${waiting ? 'hepsi ' : ''}bu telefonda bekler, aynı hesapla yeniden girince yeniden denenir.`,
    waiting && better,
  ];
  return { title, text: sentences.filter(Boolean).join(' ') };
}

export const photoRefusalReason = (isEmployee: boolean) =>
  `hesabının yetkisi yok; ${isEmployee ? 'patronuna sor' : 'desteğe yaz'}`;
