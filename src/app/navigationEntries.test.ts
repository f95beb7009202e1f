import { expect, test } from 'vitest';
import { buildBusinessMenuEntries } from '#/app/businessMenu/businessMenuEntries';
import { menuPages } from '#/app/menuPages';
import { navigationEntriesForUser } from '#/app/navigationEntries';
import { member } from '#/model/samples.test.support';
import { readUserProfile } from '#/model/user';
import type { Fields } from '#/model/writes';

const owner = (fields: Fields) => readUserProfile('patron', fields);

/** On a phone's bottom bar in capitals. */
function menuOf(person: ReturnType<typeof owner>, business: ReturnType<typeof owner>) {
  return navigationEntriesForUser(person, business)
    .map(({ key, inBottomBar }) => (inBottomBar ? key.toUpperCase() : key))
    .join(' ');
}

test('everybody finds what he works with', () => {
  const team = owner({ isletme: true });
  const alone = owner({});
  const representative = owner({ rol: 'temsilci' });
  expect({
    owner: menuOf(team, team),
    single: menuOf(alone, alone),
    helper: menuOf(member(), alone),
    representative: menuOf(representative, representative),
    planner: menuOf(member('ofis'), team),
    seller: menuOf(member('satis'), team),
    sellerWithDates: menuOf(member('satis'), owner({ isletme: true, ekip: { uye: { randevuVerir: true } } })),
    depot: menuOf(member('depo'), team),
    accountant: menuOf(member('muhasebe'), team),
    sellerWithBooks: menuOf(member('satis', 'muhasebe'), team),
    technicianWithBooks: menuOf(member('muhasebe', 'usta'), team),
    technician: menuOf(member('usta'), team),
  }).toEqual({
    owner:
      'GENEL MUSTERILER TAKVIM teklifler ekipPlani talepler stok kasa alacaklar hakedis maaslar rapor ekip ISLETMEM AYARLAR',
    single: 'BUGUN MUSTERILER TAKVIM teklifler stok kasa alacaklar rapor ISLETMEM AYARLAR',
    helper: 'BUGUN MUSTERILER TAKVIM teklifler stok ISLETMEM AYARLAR',
    representative: 'SATISBUGUN MUSTERILER TEKLIFLER URUNLER AYARLAR',
    planner: 'PLAN MUSTERILER TAKVIM teklifler ekipPlani stok cari ISLETMEM AYARLAR',
    seller: 'SATISBUGUN MUSTERILER takvim TEKLIFLER stok cari ISLETMEM AYARLAR',
    sellerWithDates: 'SATISBUGUN MUSTERILER takvim TEKLIFLER ekipPlani stok cari ISLETMEM AYARLAR',
    depot: 'BUGUN talepler STOK ARAC sayim satinAlma cari isletmem AYARLAR',
    accountant: 'BUGUN MUSTERILER teklifler stok kasa alacaklar hakedis maaslar cari rapor ISLETMEM AYARLAR',
    sellerWithBooks:
      'BUGUN MUSTERILER TAKVIM teklifler stok kasa alacaklar hakedis maaslar cari rapor ISLETMEM AYARLAR',
    technicianWithBooks:
      'BUGUN MUSTERILER teklifler stok kasa alacaklar hakedis maaslar rapor ISLETMEM AYARLAR',
    technician: 'BUGUN AYARLAR',
  });
});

test("every page of the menus stands in somebody's", () => {
  const team = owner({ isletme: true });
  const menus = [
    [team, team],
    [owner({}), owner({})],
    [owner({ rol: 'temsilci' }), owner({ rol: 'temsilci' })],
    ...['ofis', 'depo', 'muhasebe'].map((department) => [member(department), team] as const),
  ] as const;
  const found = menus.flatMap(([person, business]) => [
    ...navigationEntriesForUser(person, business),
    ...buildBusinessMenuEntries(person, business, 0),
  ]);
  expect([...new Set(found.map(({ key }) => key))].sort()).toEqual(Object.keys(menuPages).sort());
});
