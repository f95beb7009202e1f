import { thresholdSummary } from '#/app/businessMenu/thresholdSummary';
import type { menuPages } from '#/app/menuPages';
import type { Icon } from '#/kit/views/icon';
import { describeCommissionRule } from '#/model/commissionRule';
import { computeUserRights, isTeamModeManager } from '#/model/rights';
import { hasStaffAccounts, isEmployeeUser, isSalesRepresentative, type UserRecord } from '#/model/user';
import IconBarChart from '~icons/ic/baseline-bar-chart';
import IconChecklist from '~icons/ic/baseline-checklist';
import IconEventRepeat from '~icons/ic/baseline-event-repeat';
import IconHistory from '~icons/ic/baseline-history';
import IconHourglassBottom from '~icons/ic/baseline-hourglass-bottom';
import IconAccountBalanceWallet from '~icons/ic/outline-account-balance-wallet';
import IconAddShoppingCart from '~icons/ic/outline-add-shopping-cart';
import IconBadge from '~icons/ic/outline-badge';
import IconBalance from '~icons/ic/outline-balance';
import IconCampaign from '~icons/ic/outline-campaign';
import IconFactCheck from '~icons/ic/outline-fact-check';
import IconGroups from '~icons/ic/outline-groups';
import IconHandyman from '~icons/ic/outline-handyman';
import IconHomeRepairService from '~icons/ic/outline-home-repair-service';
import IconInventory from '~icons/ic/outline-inventory';
import IconInventory2 from '~icons/ic/outline-inventory-2';
import IconLocalShipping from '~icons/ic/outline-local-shipping';
import IconMilitaryTech from '~icons/ic/outline-military-tech';
import IconPayments from '~icons/ic/outline-payments';
import IconPercent from '~icons/ic/outline-percent';
import IconRequestQuote from '~icons/ic/outline-request-quote';
import IconRule from '~icons/ic/outline-rule';
import IconSell from '~icons/ic/outline-sell';
import IconTableView from '~icons/ic/outline-table-view';
import IconVerified from '~icons/ic/outline-verified';
import IconViewTimeline from '~icons/ic/outline-view-timeline';

export const businessMenuSections = [
  'Para',
  'Ekip ve ödemeler',
  'Kurallar',
  'Belgeler ve hizmet',
  'İş akışı',
  'Depo',
] as const;
export type BusinessMenuSection = (typeof businessMenuSections)[number];

export interface BusinessMenuEntry {
  key: keyof typeof menuPages;
  section: BusinessMenuSection;
  icon: Icon;
  title: string;
  subtitle: string;
  /** Its second line warns. */
  attention?: boolean;
}

/** Everything that manages a business, as far as this person may. */
export function buildBusinessMenuEntries(
  person: UserRecord,
  business: UserRecord,
  restockCount: number,
): BusinessMenuEntry[] {
  const rights = computeUserRights(person, business);
  const isHolder = !isEmployeeUser(person);
  const isTeam = business.isletme;
  const hasCash = rights.usesCashDesk;
  const plans = rights.isOffice;
  const limits = thresholdSummary(person, business);
  const { primKurali, mudurAlisGorur, marjUyari, hizmetFiyatlari } = business;

  const entries: BusinessMenuEntry[] = [];
  let section: BusinessMenuSection = 'Para';
  function add(
    isShown: boolean,
    key: BusinessMenuEntry['key'],
    icon: Icon,
    title: string,
    subtitle: string,
    attention = false,
  ) {
    if (isShown) entries.push({ key, section, icon, title, subtitle, attention });
  }

  add(hasCash, 'kasa', IconAccountBalanceWallet, 'Kasa', 'Tahsilatlar, gelir ve giderler');
  add(
    hasCash,
    'alacaklar',
    IconHourglassBottom,
    'Alacaklar',
    isTeam ? 'Ödemesi kalan işler ve satışlar' : 'Ödemesi kalan işler',
  );
  add(hasCash, 'rapor', IconBarChart, 'Rapor', 'Aylık ciro, kâr ve nakit akışı');
  add(hasCash, 'toptancilar', IconLocalShipping, 'Toptancılar', 'Alış, vade, ödeme ve toptancıya borç');
  add(
    hasCash,
    'musavir',
    IconTableView,
    'Mali müşavir dökümü',
    `Ayın tahsilat, kasa, ${isTeam ? 'satış' : 'iş'} ve faturaları tek Excel`,
  );
  add(
    isTeam && isHolder,
    'kaynaklar',
    IconCampaign,
    'Müşteriler nereden geliyor',
    'Referans, reklam, internet: bu ay ve toplam',
  );

  section = 'Ekip ve ödemeler';
  add(isTeam && isHolder, 'ekip', IconGroups, 'Ekip', 'Çalışan ekle, girişi kapat, departman, şifre');
  add(
    hasCash && hasStaffAccounts(business),
    'maaslar',
    IconBadge,
    'Personel',
    'Ücret şekli, ay sonu maaş ve prim, ödeme; çalışanın carisi',
  );
  add(isTeam && hasCash, 'hakedis', IconPayments, 'Hak ediş', 'Ustaların haftalık işleri ve ödemesi');
  add(
    isTeam && hasCash,
    'prim',
    IconMilitaryTech,
    'Satışçı primi',
    `Aylık satış, prim ve ödeme · ${primKurali.oran > 0 ? describeCommissionRule(primKurali) : 'kural girilmedi'}`,
  );
  add(
    isTeam && (hasCash || rights.approvesQuotes),
    'farklar',
    IconBalance,
    'Satışçı farkları',
    'Tekliften fazla tutan işler, satışçıya göre',
  );

  section = 'Kurallar';
  add(limits !== '', 'sinirlar', IconRule, isTeam ? 'Onay ve uyarı sınırları' : 'Uyarı sınırları', limits);
  add(
    isTeam && isHolder,
    'marj',
    IconPercent,
    'Müdür ve kâr marjı',
    `Müdür alış fiyatını ${mudurAlisGorur ? 'görür' : 'görmez'}, uyarı %${marjUyari} altında`,
  );
  add(
    isTeam && isHolder,
    'istisnalar',
    IconFactCheck,
    'Haftanın istisnaları',
    'İndirim, iptal, sayım farkı, büyük ödeme, yeni toptancı',
  );
  add(
    isTeam && isHolder,
    'gecmis',
    IconHistory,
    'İşlem geçmişi',
    'Kim neyi ne zaman yaptı: teklif, iş, depo, ödeme',
  );

  section = 'Belgeler ve hizmet';
  add(
    isHolder || !isTeam,
    'belgeler',
    IconVerified,
    'İşletme belgeleri',
    isHolder ? 'TSE, MYK, yetki belgesi; bitmeden hatırlatır' : 'Firmanın belgeleri; isteyene göster',
  );
  add(
    isTeamModeManager(person, business),
    'iscilik',
    IconHandyman,
    'İşçilik listesi',
    rights.usesQuotes
      ? 'Teklifte seçilen işçilik fiyatları, ustanın hak edişi'
      : 'İşe göre ustanın hak edişi',
  );
  add(
    isHolder && !isSalesRepresentative(business),
    'fiyat',
    IconSell,
    'Fiyat listesi',
    hizmetFiyatlari.length > 0
      ? `${hizmetFiyatlari.length} hizmet · bağlantı ve asılacak liste`
      : 'Çıkış, keşif, işçilik; müşteriye bağlantı ve QR',
  );
  add(
    plans || isHolder,
    'atolye',
    IconHomeRepairService,
    'Atölyedeki cihazlar',
    'Onarıma alınan cihaz, müşteriye teslim belgesi',
  );
  add(
    plans || isHolder || (isTeam && hasCash),
    'sozlesmeler',
    IconEventRepeat,
    'Bakım sözleşmeleri',
    plans || isHolder
      ? 'Periyodik ziyaret işi otomatik açılır'
      : 'Sözleşmeli müşteriler; değiştirmeyi planlama yapar',
  );
  add(
    isTeam && (plans || isHolder),
    'kontrol',
    IconChecklist,
    'Kontrol listeleri',
    'İşte doldurulan liste; servis formuna basılır',
  );

  section = 'İş akışı';
  add(
    rights.usesQuotes,
    'teklifler',
    IconRequestQuote,
    'Teklifler',
    'Fiyat teklifi hazırla, PDF gönder, işe çevir',
  );
  add(
    isTeam && (plans || rights.givesAppointments),
    'ekipPlani',
    IconViewTimeline,
    'Ekip planı',
    'Ustaların günlük işleri, boştaki usta',
  );
  add(
    isTeam && rights.managesFieldWork,
    'talepler',
    IconAddShoppingCart,
    'Malzeme talepleri',
    'Ustaların sahadan istediği malzeme',
  );

  section = 'Depo';
  add(
    rights.seesStock,
    'stok',
    IconInventory2,
    'Stok',
    restockCount > 0 ? `${restockCount} ürün azaldı` : 'Parça ve malzemeler',
    restockCount > 0,
  );
  add(
    isTeam && rights.managesFieldWork,
    'arac',
    IconInventory,
    'Araç depoları',
    'Ustanın aracındaki malzeme, seviye ve yenileme',
  );
  return entries;
}
