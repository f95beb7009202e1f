import { expect, test } from 'vitest';
import { buildBusinessMenuEntries } from '#/app/businessMenu/businessMenuEntries';
import { businessMenuSubtitle, splitBusinessMenu } from '#/app/businessMenu/splitBusinessMenu';
import { thresholdSummary } from '#/app/businessMenu/thresholdSummary';
import { navigationEntriesForUser } from '#/app/navigationEntries';
import { alone, member, owner } from '#/model/samples.test.support';
import { readUserProfile, type UserRecord } from '#/model/user';
import type { Fields } from '#/model/writes';

const representative = readUserProfile('patron', { rol: 'temsilci' });

const titlesOf = (entries: { title: string }[]) => entries.map(({ title }) => title).join(', ');

test.each([
  ['technician', member('usta'), owner, ''],
  ['helper', member(), alone, 'İşletme belgeleri, Atölyedeki cihazlar, Bakım sözleşmeleri, Teklifler, Stok'],
  [
    'representative',
    representative,
    representative,
    'Kasa, Alacaklar, Rapor, Toptancılar, Mali müşavir dökümü, İşletme belgeleri, Atölyedeki cihazlar, Bakım sözleşmeleri, Teklifler, Stok',
  ],
  ['depot', member('depo'), owner, 'Malzeme talepleri, Stok, Araç depoları'],
])('a %s manages what is his', (_, person, business, titles) => {
  expect(titlesOf(buildBusinessMenuEntries(person, business, 0))).toBe(titles);
});

function split(person: UserRecord, isWide: boolean) {
  const entries = buildBusinessMenuEntries(person, owner, 0);
  const { tiles, groups } = splitBusinessMenu(entries, navigationEntriesForUser(person, owner), isWide);
  return {
    tiles: tiles.map(({ key }) => key).join(' '),
    ...Object.fromEntries(
      groups.map((group) => [group.title, group.entries.map(({ key }) => key).join(' ')]),
    ),
  };
}

test('nothing of the menu is said twice', () => {
  expect(split(owner, true)).toEqual({
    tiles: 'kasa alacaklar hakedis maaslar rapor ekip ekipPlani talepler teklifler stok',
    Para: 'toptancilar musavir kaynaklar',
    'Ekip ve ödemeler': 'prim farklar',
    Kurallar: 'sinirlar marj istisnalar gecmis',
    'Belgeler ve hizmet': 'belgeler iscilik fiyat atolye sozlesmeler kontrol',
    Depo: 'arac',
  });
  // His bottom bar holds the quotes. The depot has no "İşletmem" on a phone, only in the panel of a desk.
  expect(split(member('satis'), false)).toEqual({ tiles: '', Depo: 'stok' });
  expect(split(member('depo'), true)).toEqual({ tiles: 'talepler stok arac' });
});

test('the header sums the sections up', () => {
  const subtitle = (person: UserRecord) => businessMenuSubtitle(buildBusinessMenuEntries(person, owner, 0));
  expect(subtitle(owner)).toBe('Ekip, para, belgeler, kurallar, iş akışı ve depo');
  expect(subtitle(member('depo'))).toBe('İş akışı ve depo');
  expect(subtitle(member('usta'))).toBe('');
});

test('an entry says how things stand', () => {
  const subtitles = (business: UserRecord, restockCount: number) =>
    Object.fromEntries(
      buildBusinessMenuEntries(business, business, restockCount).map(({ key, subtitle }) => [key, subtitle]),
    );
  const rule = { tur: 'hedefUstu', oran: 2.5, hedef: 50_000 };
  const busy = readUserProfile('patron', {
    isletme: true,
    primKurali: rule,
    hizmetFiyatlari: [{ ad: 'Bakım' }],
  });
  expect(subtitles(busy, 3)).toMatchObject({
    stok: '3 ürün azaldı',
    prim: 'Aylık satış, prim ve ödeme · %2,5 · aylık 50.000\u00a0₺ hedefi aşan kısımdan',
    marj: 'Müdür alış fiyatını görmez, uyarı %15 altında',
    fiyat: '1 hizmet · bağlantı ve asılacak liste',
  });
});

test('the limits in one line', () => {
  const summary = (fields: Fields) => {
    const business = readUserProfile('patron', fields);
    return thresholdSummary(business, business).replaceAll('\u00a0', ' ');
  };
  expect(summary({ isletme: true, onayEsigi: 5000, cikisEsigi: 20_000 })).toBe(
    'Teklif 5.000 ₺ · satın alma 5.000 ₺ · sayım 1.000 ₺ · büyük ödeme 20.000 ₺',
  );
  expect(summary({ isletme: true, rol: 'temsilci', cikisEsigi: 0 })).toBe(
    'Her teklif onaya gider · satın alma 5.000 ₺ · büyük ödeme bildirimi kapalı',
  );
  expect(summary({})).toBe('Sayımda 1.000 ₺ üstü fark çıkan kalem yeniden sayılır');
  expect(summary({ rol: 'temsilci' })).toBe('');
});
