import { searchKey, searchKeyTr } from '#/kit/text/turkish';
import type { CustomerDeviceRecord } from '#/model/device';
import type { ProfessionRecord } from '#/model/profession';
import { categoryByKey, serviceCategoryCatalogue } from '#/model/serviceCategories/catalogue';
import {
  exampleBusinessName,
  type ServiceCategory,
  type TradeExamples,
} from '#/model/serviceCategories/serviceCategory';

/** What a business works in: the ids that it chose, and the shared records of all trades. */
export interface Trades {
  chosen: readonly string[];
  professions: readonly ProfessionRecord[];
}
/** One trade, by its id, its name or both. Empty: whatever the business works in. */
interface TradeName {
  key?: string;
  name?: string;
}
type Device = Pick<CustomerDeviceRecord, 'meslekId' | 'meslekAdi'>;

const usualWorkKinds = ['Bakım', 'Montaj', 'Arıza', 'Parça değişimi', 'Keşif'];

const usualExamples: TradeExamples = {
  workTitle: 'Keşif ve fiyat verme',
  jobDescription: 'Malzeme ve işçilik dahil montaj',
  materials: 'Yedek parça, vida, silikon',
  businessName: exampleBusinessName('Teknik'),
  brand: '',
  model: '',
  places: ['Salon', 'Mutfak', 'Banyo', 'Yatak odası', 'Ofis', 'Dükkân'],
  unitHint: "vidayı 100'lük kutuyla alıp adetle satarsın.",
  shortcomings: 'Çalışma alanı temizlenmedi\nMüşteriye kullanım anlatılmadı',
};

export function findServiceCategory({ key = '', name = '' }: TradeName, trades: Trades) {
  if (key.trim() || name.trim()) return categoryOf({ key, name }, trades);
  for (const chosen of chosenInOrder(trades)) {
    const category = categoryOf({ key: chosen }, trades);
    if (category) return category;
  }
  return undefined;
}

/** Forms speak the language of the device at hand, or of the profession that was just picked. */
export const serviceCategoryForDevice = (
  trades: Trades,
  device?: Device,
  profession?: Pick<ProfessionRecord, 'id' | 'ad'>,
) =>
  findServiceCategory(
    { key: profession?.id ?? device?.meslekId, name: profession?.ad ?? device?.meslekAdi },
    trades,
  );

export const tradeExampleTexts = (...asked: Parameters<typeof serviceCategoryForDevice>): TradeExamples =>
  serviceCategoryForDevice(...asked)?.examples ?? usualExamples;

/** For `matchesAnyKeyword`: work that renews the maintenance date without calling itself maintenance. */
export const maintenanceWorkKindsFor = (trades: Trades, device?: Device): readonly string[] =>
  serviceCategoryForDevice(trades, device)?.maintenanceWorkKinds ?? [];

export const workKindsForDevice = (trades: Trades, device?: Device) =>
  serviceKindsFor({ key: device?.meslekId, name: device?.meslekAdi }, trades);

/** What is offered to tap when a job is written; never empty. */
export function serviceKindsFor({ key = '', name = '' }: TradeName, trades: Trades): readonly string[] {
  const kinds =
    key.trim() || name.trim()
      ? workKindsOf({ key, name }, trades)
      : [...new Set(chosenInOrder(trades).flatMap((chosen) => workKindsOf({ key: chosen }, trades)))];
  return kinds.length > 0 ? kinds : usualWorkKinds;
}

function workKindsOf({ key, name }: TradeName, { professions }: Trades): readonly string[] {
  const own = key && professions.find(({ id, islemler }) => id === key && islemler.length > 0);
  if (own) return own.islemler;
  return findServiceCategory({ key, name }, { chosen: [], professions })?.workKinds ?? [];
}

function categoryOf({ key, name = '' }: TradeName, { professions }: Trades): ServiceCategory | undefined {
  if (!key) return categoryByText(name);
  const known = categoryByKey(key);
  if (known) return known;
  const own = professions.find(({ id, ad }) => id === key && categoryByText(ad));
  return categoryByText(own?.ad ?? name);
}

/** By its name or a word that customers use; else by what it begins with: "Klima tamiri". */
function categoryByText(text: string): ServiceCategory | undefined {
  const searched = searchKeyTr(text);
  if (!searched) return undefined;
  return (
    serviceCategoryCatalogue.find(({ name, searchWords }) =>
      [name, ...searchWords].some((word) => searchKeyTr(word) === searched),
    ) ?? serviceCategoryCatalogue.find(({ name }) => searched.startsWith(`${searchKeyTr(name)} `))
  );
}

/** Wherever in a text their words stand: "Klimaların ve pompanın bakımı". "Servis" is said in all trades. */
export function categoriesNamedIn(text: string): ServiceCategory[] {
  const searched = ` ${searchKey(text)} `;
  const known = serviceCategoryCatalogue
    .filter(({ key }) => key !== 'genel-teknik-servis')
    .map((category) => ({ category, words: wordsOf(category) }));
  const allWords = known.map(({ words }) => words).join('|');
  // "Kuyu pompası" is a pump. "Isı pompası" is known as a whole, and "Klima pompası" belongs to an air conditioner.
  const rest = searched.replace(new RegExp(` (${allWords})( \\S+[iu])?(?= )`, 'g'), ' ');
  return known
    .filter(
      ({ words }) =>
        new RegExp(` (${words})(l[ae]r\\p{L}*|n?[iu]n)? `, 'u').test(searched) ||
        new RegExp(` (${words})s?[iu] `).test(rest),
    )
    .map(({ category }) => category);
}

const wordsOf = ({ name, searchWords }: ServiceCategory) =>
  [...name.split(/ ve |, /), ...searchWords].map(searchKey).join('|');

function chosenInOrder({ chosen, professions }: Trades): string[] {
  const known = professions.map(({ id }) => id).filter((id) => chosen.includes(id));
  return [...new Set([...known, ...chosen])];
}
