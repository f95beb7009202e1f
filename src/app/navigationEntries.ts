import { computeUserRights } from '#/model/rights';
import { isEmployeeUser, isSalesRepresentative, type UserRecord } from '#/model/user';

export interface MenuEntry {
  /** Names its page and its icon. */
  key: EntryKey;
  label: string;
  /** The heading that it stands under in the side panel. */
  section: '' | 'İŞ AKIŞI' | 'DEPO' | 'PARA' | 'İŞLETME';
  /** A phone has room for few; the rest is reached through "İşletmem". */
  inBottomBar: boolean;
  /** For the bottom bar. */
  shortLabel?: string;
  /** At the foot of the side panel. */
  atFoot?: boolean;
}

const labels = {
  genel: 'Genel bakış',
  plan: 'Günün planı',
  satisBugun: 'Bugün',
  bugun: 'Bugün',
  musteriler: 'Müşteriler',
  takvim: 'Takvim',
  teklifler: 'Teklifler',
  urunler: 'Ürünler',
  ekipPlani: 'Ekip planı',
  talepler: 'Malzeme talepleri',
  stok: 'Stok',
  arac: 'Araç depoları',
  sayim: 'Sayım',
  satinAlma: 'Satın alma',
  kasa: 'Kasa',
  alacaklar: 'Alacaklar',
  hakedis: 'Hak ediş',
  maaslar: 'Personel',
  cari: 'Cari hesabım',
  rapor: 'Rapor',
  ekip: 'Ekip',
  isletmem: 'İşletmem',
  ayarlar: 'Ayarlar',
};
export type EntryKey = keyof typeof labels;

/** The menu of everybody who isn't only a technician, in its order. The first entry is the person's home. */
export function navigationEntriesForUser(person: UserRecord, business: UserRecord): MenuEntry[] {
  if (isSalesRepresentative(business)) {
    const keys = ['satisBugun', 'musteriler', 'teklifler', 'urunler', 'ayarlar'] as const;
    return keys.map((key) => ({
      key,
      label: labels[key],
      section: '',
      inBottomBar: true,
      atFoot: key === 'ayarlar',
    }));
  }

  const rights = computeUserRights(person, business);
  const isTeam = business.isletme;
  const isStaff = isTeam && isEmployeeUser(person);
  const hasDepot = isStaff && person.departmanlar.includes('depo');
  const isDepotOnly = hasDepot && !rights.seesCustomers;
  const isSalesOnly = isStaff && rights.isSalesOnly;
  const seesBusiness = rights.usesCashDesk || rights.seesStock || rights.usesQuotes;

  const entries: MenuEntry[] = [];
  let section: MenuEntry['section'] = '';
  function add(key: EntryKey, isShown: boolean, inBottomBar = false, more: Partial<MenuEntry> = {}) {
    if (isShown) entries.push({ key, label: labels[key], section, inBottomBar, ...more });
  }

  if (isTeam && !isStaff) add('genel', true, true);
  else if (isStaff && rights.isOffice) add('plan', true, true);
  else if (isSalesOnly) add('satisBugun', true, true);
  else add('bugun', true, true);
  add('musteriler', rights.seesCustomers, true);
  add('takvim', rights.canSell, !isSalesOnly);

  section = 'İŞ AKIŞI';
  add('teklifler', rights.usesQuotes, isSalesOnly);
  add('ekipPlani', isTeam && (rights.isOffice || rights.givesAppointments));
  add('talepler', isTeam && rights.managesFieldWork);

  section = 'DEPO';
  add('stok', rights.seesStock, isDepotOnly);
  add('arac', hasDepot && rights.managesFieldWork, isDepotOnly, { shortLabel: 'Araçlar' });
  add('sayim', hasDepot && rights.seesStock && (rights.managesStock || rights.accountsStock));
  add('satinAlma', hasDepot && rights.seesStock);

  section = 'PARA';
  add('kasa', rights.usesCashDesk);
  add('alacaklar', rights.usesCashDesk);
  add('hakedis', isTeam && rights.usesCashDesk);
  add('maaslar', isTeam && rights.usesCashDesk);
  add('cari', isStaff && !rights.isTechnician);
  add('rapor', rights.usesCashDesk);

  section = 'İŞLETME';
  add('ekip', isTeam && rights.isOwner);
  add('isletmem', seesBusiness, !isDepotOnly);
  add('ayarlar', true, true, { atFoot: true });
  return entries;
}
