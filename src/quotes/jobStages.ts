import type { QuoteRecord } from '#/model/quote';
import { findServiceCategory, type Trades } from '#/model/serviceCategories/lookups';

export interface JobStage {
  key: string;
  label: string;
}

const generalStages: JobStage[] = [
  { key: 'kesif', label: 'Keşif yapıldı' },
  { key: 'malzeme', label: 'Malzeme hazırlandı' },
  { key: 'montaj', label: 'İş bitti' },
  { key: 'test', label: 'Test yapıldı' },
  { key: 'kontrol', label: 'Son kontrol tamam' },
  { key: 'teslim', label: 'Müşteriye teslim edildi' },
  { key: 'tahsilat', label: 'Kalan tahsil edildi' },
];

/** The gas company has its own say in these. */
const gasStages: JobStage[] = [
  { key: 'proje', label: 'Proje çizildi' },
  { key: 'dagitim', label: 'Proje dağıtım şirketine verildi' },
  { key: 'montaj', label: 'Montaj bitti' },
  { key: 'test', label: 'Test yapıldı' },
  { key: 'kontrol', label: 'Son kontrol tamam' },
  { key: 'sayac', label: 'Sayaç takıldı' },
  { key: 'gaz', label: 'Gaz açıldı' },
  { key: 'tahsilat', label: 'Kalan tahsil edildi' },
];

const gasTrades = ['dogalgaz-tesisati', 'kombi', 'kalorifer'];
export const installsGas = (trades: Trades) =>
  trades.chosen.some((key) => gasTrades.includes(findServiceCategory({ key }, trades)?.key ?? ''));

/** What the work of an accepted quote goes through. */
export const quoteStageList = (trades: Trades): readonly JobStage[] =>
  installsGas(trades) ? gasStages : generalStages;

export const quoteStagesDone = ({ asamalar }: Pick<QuoteRecord, 'asamalar'>, stages: readonly JobStage[]) =>
  stages.filter(({ key }) => asamalar[key]).length;
