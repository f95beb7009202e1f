/** What a notice asks the home to show when it is tapped. The server stores the same words as `hedef`. */
export type HomeTarget =
  | 'bugun'
  | 'isler'
  | 'takvim'
  | 'hizli'
  | 'satinalma'
  | 'alisfaturalari'
  | 'sayim'
  | 'belgeler'
  | 'talep'
  | 'arac'
  | 'ekip'
  | 'cari'
  | 'kasa'
  | `teklif:${string}`;
