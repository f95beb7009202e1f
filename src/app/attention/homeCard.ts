import type { Icon } from '#/kit/views/icon';
import type { Department } from '#/model/departments';

export type HomeCardKind =
  | 'onay'
  | 'onaySonucu'
  | 'yarimSatis'
  | 'musteriOnayi'
  | 'donus'
  | 'sozlesme'
  | 'gorusme'
  | 'fatura'
  | 'gecikti'
  | 'suresiAsti'
  | 'eksik'
  | 'kontrol'
  | 'tutar'
  | 'isBaslangici'
  | 'kesif'
  | 'talep'
  | 'teslim'
  | 'duzeltme'
  | 'alacak'
  | 'gider'
  | 'nakit'
  | 'iade'
  | 'stok'
  | 'soz'
  | 'belge'
  | 'sunucu'
  | 'satinAlma'
  | 'sayim'
  | 'bakim'
  | 'garanti';

/** One record that waits. */
export interface HomeCardLine {
  /** Changes when the record gets worse: who has seen it as it was is told anew. */
  key: string;
  title: string;
  subtitle: string;
  onTap?: (() => unknown) | undefined;
}

/** What waits for somebody, of one kind. Without lines there is no card. */
export interface HomeCard {
  kind: HomeCardKind;
  icon: Icon;
  /** No other card has the same. */
  title: string;
  /** "SATIŞ" */
  area: string;
  /** One sentence with the count. */
  summary: string;
  severity: 'uyari' | 'bilgi';
  lines: HomeCardLine[];
  /** Who of the staff sees to it, where that isn't whoever sees to its kind. */
  departments?: readonly Department[];
  /** A total, or the first of many. */
  detail?: string;
  onTap?: (() => unknown) | undefined;
}
