import { expect, test } from 'vitest';
import { matchesAnyKeyword } from '#/kit/text/phrases';
import { foldForSearch, toUpperTr } from '#/kit/text/turkish';
import { device } from '#/model/device';
import { type ProfessionRecord, profession } from '#/model/profession';
import { professionFromCategory, serviceCategoryCatalogue } from '#/model/serviceCategories/catalogue';
import {
  categoriesNamedIn,
  findServiceCategory,
  maintenanceWorkKindsFor,
  serviceKindsFor,
  tradeExampleTexts,
  workKindsForDevice,
} from '#/model/serviceCategories/lookups';
import { onlyDeviceMaintained } from '#/model/serviceCategories/onlyDeviceMaintained';

const nothing = { chosen: [], professions: [] };
const trade = (id: string, fields: Partial<ProfessionRecord>) => profession.read(id, fields, new Date(0));

test('every entry of the catalogue is complete', () => {
  const keys = serviceCategoryCatalogue.map(({ key }) => key);
  expect(new Set(keys).size).toBe(76);
  for (const category of serviceCategoryCatalogue) {
    const { key, deviceTypes, brands, workKinds, maintenanceWorkKinds, maintenanceMonths, examples } =
      category;
    expect(deviceTypes.length, key).toBeGreaterThan(2);
    if (brands.length > 0) expect(brands.at(-1), key).toBe('Diğer');
    expect(category.options.length > 0, key).toBe(category.optionLabel !== '');
    expect(workKinds, key).toEqual(expect.arrayContaining([...maintenanceWorkKinds]));
    // A device that asks for maintenance needs work that settles it.
    if (maintenanceMonths > 0) expect(matchesAnyKeyword(workKinds, maintenanceWorkKinds), key).toBe(true);
    expect(examples.materials, key).toContain(', ');
  }
  expect(professionFromCategory(serviceCategoryCatalogue[37]!)).toMatchObject({
    id: 'asansor',
    bakimAy: 1,
    sira: 38,
  });
});

test.each([
  ['Kalorifer', 'kombi'],
  ['iklimlendirme', 'klima'],
  ['inverter', 'ups-aku'],
  ['yazıcı', 'bilgisayar'],
  ['montaj', 'marangoz-mobilya'],
  ['KOMBİ', 'kombi'],
  ['ŞOFBEN VE TERMOSİFON', 'sofben-termosifon'],
  ['Klima tamiri', 'klima'],
  ['Klimacı', undefined],
  ['  ', undefined],
])('"%s" is the trade %s', (name, key) => {
  expect(findServiceCategory({ name }, nothing)?.key).toBe(key);
});

test.each([
  ['Kuyu pompası', 'hidrofor-pompa'],
  ['Apartman asansörü, ev kombisi', 'kombi asansor'],
  // Neither is one of the pumps in the cellar.
  ['Isı pompası ve havuz pompası', 'isi-pompasi havuz'],
  // The purifier beside it has filters, too.
  ['Klima filtresi temizliği', 'klima'],
  ['Yangın pompası', 'yangin hidrofor-pompa'],
  ['Aylık elektrik bakımı', 'elektrik'],
  ['Soğutma bakımı', 'klima endustriyel-sogutma'],
  ['Teknik servis', ''],
])('"%s" speaks of %s', (text, keys) => {
  expect(
    categoriesNamedIn(text)
      .map(({ key }) => key)
      .join(' '),
  ).toBe(keys);
});

test("a business's own profession is known by its name, and an unknown one is passed over", () => {
  const professions = [trade('x1', { ad: 'Klima servisi' }), trade('x2', { ad: 'Arıcılık' })];
  expect(findServiceCategory({ key: 'x1' }, { chosen: [], professions })?.key).toBe('klima');
  expect(findServiceCategory({ key: 'x2', name: 'Havuz' }, { chosen: [], professions })?.key).toBe('havuz');
  expect(findServiceCategory({}, { chosen: ['x2', 'yok', 'kombi'], professions })?.key).toBe('kombi');
});

test('work kinds come from the profession, else from the catalogue, else everybody has the usual ones', () => {
  const professions = [
    trade('kombi', { ad: 'Kombi', islemler: ['Yıllık bakım', 'Arıza'] }),
    trade('klima', { ad: 'Klima' }),
    trade('x', { ad: 'Arıcılık' }),
  ];
  const trades = { chosen: ['klima', 'kombi'], professions };
  expect(workKindsForDevice(trades, { meslekId: 'kombi', meslekAdi: '' })).toEqual(['Yıllık bakım', 'Arıza']);
  expect(serviceKindsFor({ key: 'klima' }, trades)).toContain('Gaz dolumu');
  expect(serviceKindsFor({ key: 'x' }, trades)).toEqual(serviceKindsFor({}, nothing));
  expect(serviceKindsFor({}, trades).slice(0, 4)).toEqual(['Yıllık bakım', 'Arıza', 'Bakım', 'Montaj']);
});

test('what only one trade calls maintenance renews the date only there', () => {
  const renews = (meslekId: string) =>
    matchesAnyKeyword(['Filtre değişimi'], maintenanceWorkKindsFor(nothing, { meslekId, meslekAdi: '' }));
  expect([renews('havuz'), renews('klima'), renews('')]).toEqual([true, false, false]);
});

test('each trade has its own words for maintenance, which planning and work done understand alike', () => {
  for (const { key, workKinds, maintenanceWorkKinds } of serviceCategoryCatalogue) {
    const one = device.read('tek', { meslekId: key }, new Date(0));
    const trades = { chosen: ['kombi', 'klima', key], professions: [] };
    for (const kind of workKinds) {
      const counts = /bakım/i.test(kind) || maintenanceWorkKinds.includes(kind);
      const isInstallation = /montaj|kurulum/i.test(kind);
      for (const typed of [kind, toUpperTr(kind), foldForSearch(kind)]) {
        expect(matchesAnyKeyword([typed], maintenanceWorkKindsFor(trades, one)), `${key}: ${typed}`).toBe(
          counts || isInstallation,
        );
        const chosen = onlyDeviceMaintained(`Su akıtıyor, ${typed}`, [one], trades);
        expect(chosen, `${key}: ${typed}`).toBe(counts ? 'tek' : null);
      }
    }
  }
});

test('examples speak of the trade at hand', () => {
  const trades = { chosen: ['havuz'], professions: [] };
  expect(tradeExampleTexts(trades).workTitle).toBe('Havuz bakımı');
  expect(tradeExampleTexts(trades, { meslekId: 'klima', meslekAdi: '' }).materials).toBe(
    'R32 gaz, bakır boru',
  );
  expect(tradeExampleTexts(nothing).materials).toBe('Yedek parça, vida, silikon');
});
