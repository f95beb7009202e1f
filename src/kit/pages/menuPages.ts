import type { Page } from '#/kit/pages/page';

/** The words by which menus, notifications and the phone ask for a page. */
type MenuWord =
  | 'alacaklar'
  | 'alisFaturalari'
  | 'arac'
  | 'arama'
  | 'atolye'
  | 'ayarlar'
  | 'belgeler'
  | 'bugun'
  | 'cari'
  | 'ekip'
  | 'ekipPlani'
  | 'farklar'
  | 'fiyat'
  | 'gecmis'
  | 'genel'
  | 'hakedis'
  | 'hizliMusteri'
  | 'iscilik'
  | 'isletmem'
  | 'istisnalar'
  | 'kasa'
  | 'kaynaklar'
  | 'kontrol'
  | 'maaslar'
  | 'musavir'
  | 'musteriler'
  | 'plan'
  | 'prim'
  | 'rapor'
  | 'satinAlma'
  | 'satisBugun'
  | 'sayim'
  | 'sinirlar'
  | 'sozlesmeler'
  | 'stok'
  | 'takvim'
  | 'talepler'
  | 'teklifler'
  | 'toptancilar'
  | 'urunler';

/**
 * Each subject says in its `menu.ts` which page a word means; `app/menuPages.ts` gathers them all. Who finds the
 * word on which menu, `app/navigationEntries.ts` and `app/businessMenu/businessMenuEntries.ts` tell:
 *
 *     export const menuPages: MenuPages = { musteriler: customersPage };
 */
export type MenuPages = { [word in MenuWord]?: Page<object, unknown> } & {
  /** A dialog instead of a page. */
  marj?: () => unknown;
  /** What a link to a quote opens. */
  teklif?: Page<{ quoteId: string }, unknown>;
};
