import type { EntryKey } from '#/app/navigationEntries';
import type { Icon } from '#/kit/views/icon';
import AccountBalanceWallet from '~icons/ic/baseline-account-balance-wallet';
import AddShoppingCart from '~icons/ic/baseline-add-shopping-cart';
import Badge from '~icons/ic/baseline-badge';
import BarChart from '~icons/ic/baseline-bar-chart';
import CalendarMonth from '~icons/ic/baseline-calendar-month';
import FactCheck from '~icons/ic/baseline-fact-check';
import Groups from '~icons/ic/baseline-groups';
import Groups2 from '~icons/ic/baseline-groups-2';
import HourglassBottom from '~icons/ic/baseline-hourglass-bottom';
import Inventory2 from '~icons/ic/baseline-inventory-2';
import LocalShipping from '~icons/ic/baseline-local-shipping';
import Payments from '~icons/ic/baseline-payments';
import PeopleAlt from '~icons/ic/baseline-people-alt';
import RequestQuote from '~icons/ic/baseline-request-quote';
import Sell from '~icons/ic/baseline-sell';
import Settings from '~icons/ic/baseline-settings';
import ShoppingCart from '~icons/ic/baseline-shopping-cart';
import SpaceDashboard from '~icons/ic/baseline-space-dashboard';
import Storefront from '~icons/ic/baseline-storefront';
import Today from '~icons/ic/baseline-today';
import ViewTimeline from '~icons/ic/baseline-view-timeline';
import AccountBalanceWalletOutlined from '~icons/ic/outline-account-balance-wallet';
import AddShoppingCartOutlined from '~icons/ic/outline-add-shopping-cart';
import BadgeOutlined from '~icons/ic/outline-badge';
import BarChartOutlined from '~icons/ic/outline-bar-chart';
import CalendarMonthOutlined from '~icons/ic/outline-calendar-month';
import FactCheckOutlined from '~icons/ic/outline-fact-check';
import GroupsOutlined from '~icons/ic/outline-groups';
import Groups2Outlined from '~icons/ic/outline-groups-2';
import Inventory2Outlined from '~icons/ic/outline-inventory-2';
import LocalShippingOutlined from '~icons/ic/outline-local-shipping';
import PaymentsOutlined from '~icons/ic/outline-payments';
import PeopleAltOutlined from '~icons/ic/outline-people-alt';
import RequestQuoteOutlined from '~icons/ic/outline-request-quote';
import SellOutlined from '~icons/ic/outline-sell';
import SettingsOutlined from '~icons/ic/outline-settings';
import ShoppingCartOutlined from '~icons/ic/outline-shopping-cart';
import SpaceDashboardOutlined from '~icons/ic/outline-space-dashboard';
import StorefrontOutlined from '~icons/ic/outline-storefront';
import TodayOutlined from '~icons/ic/outline-today';
import ViewTimelineOutlined from '~icons/ic/outline-view-timeline';

/** How an entry looks, and how it looks while it is chosen. */
export const navigationIcons: Record<EntryKey, [icon: Icon, selected: Icon]> = {
  genel: [SpaceDashboardOutlined, SpaceDashboard],
  plan: [ViewTimelineOutlined, ViewTimeline],
  satisBugun: [TodayOutlined, Today],
  bugun: [TodayOutlined, Today],
  musteriler: [PeopleAltOutlined, PeopleAlt],
  takvim: [CalendarMonthOutlined, CalendarMonth],
  teklifler: [RequestQuoteOutlined, RequestQuote],
  urunler: [SellOutlined, Sell],
  ekipPlani: [Groups2Outlined, Groups2],
  talepler: [AddShoppingCartOutlined, AddShoppingCart],
  stok: [Inventory2Outlined, Inventory2],
  arac: [LocalShippingOutlined, LocalShipping],
  sayim: [FactCheckOutlined, FactCheck],
  satinAlma: [ShoppingCartOutlined, ShoppingCart],
  kasa: [AccountBalanceWalletOutlined, AccountBalanceWallet],
  alacaklar: [HourglassBottom, HourglassBottom],
  hakedis: [PaymentsOutlined, Payments],
  maaslar: [BadgeOutlined, Badge],
  cari: [AccountBalanceWalletOutlined, AccountBalanceWallet],
  rapor: [BarChartOutlined, BarChart],
  ekip: [GroupsOutlined, Groups],
  isletmem: [StorefrontOutlined, Storefront],
  ayarlar: [SettingsOutlined, Settings],
};
