import { appointment } from '#/model/appointment';
import { cashCustody, cashHandover } from '#/model/cashCustody';
import { cashMovement } from '#/model/cashMovement';
import { checklist } from '#/model/checklist';
import { collection } from '#/model/collection';
import { companyDocument } from '#/model/companyDocument';
import { contract } from '#/model/contract';
import { costSummary } from '#/model/costSummary';
import { customer } from '#/model/customer';
import { customerLink } from '#/model/customerLink';
import { device } from '#/model/device';
import { job } from '#/model/job';
import { jobCostEntry } from '#/model/jobCostEntry';
import { materialRequest } from '#/model/materialRequest';
import { commissionPayment, salaryPayment, technicianPayment } from '#/model/olderPayments';
import { payProfile } from '#/model/payProfile';
import { purchase, purchasePrices } from '#/model/purchase';
import { purchaseInvoice } from '#/model/purchaseInvoice';
import { quote } from '#/model/quote';
import { savedSignature } from '#/model/savedSignature';
import { staffMovement } from '#/model/staffMovement';
import { stockCard } from '#/model/stockCard';
import { stockCount, stockCountCost } from '#/model/stockCount';
import { stockMovement, stockMovementCost } from '#/model/stockMovement';
import { stockReservation } from '#/model/stockReservation';
import { supplier } from '#/model/supplier';
import { supplierMovement } from '#/model/supplierMovement';
import { teamVehicle } from '#/model/teamVehicle';
import { vehicleLevels } from '#/model/vehicleLevels';
import { workshopIntake } from '#/model/workshopIntake';

/**
 * Everything that is stored below a business, each with its record. Null where the documents are of several kinds,
 * belong to a record elsewhere, or are the server's own.
 */
export const collections = {
  musteriler: customer,
  cihazlar: device,
  teklifler: quote,
  teklifMaliyetleri: costSummary,
  musteriLinkleri: customerLink,
  iscilik: null,
  randevular: appointment,
  isler: job,
  isMaliyetleri: jobCostEntry,
  kontrolListeleri: checklist,
  atolyeKayitlari: workshopIntake,
  sozlesmeler: contract,

  stok: stockCard,
  stokFiyatlari: null,
  stokMaliyetleri: null,
  stokHareketleri: stockMovement,
  stokHareketMaliyetleri: stockMovementCost,
  rezervasyonlar: stockReservation,
  sayimlar: stockCount,
  sayimMaliyetleri: stockCountCost,
  malzemeTalepleri: materialRequest,
  ekipAraclari: teamVehicle,
  aracSeviyeleri: vehicleLevels,
  zimmetler: null,

  tahsilatlar: collection,
  kasa: cashMovement,
  kasaTanimlari: null,
  nakitZimmet: cashCustody,
  nakitTeslimleri: cashHandover,
  satinAlmalar: purchase,
  satinAlmaFiyatlari: purchasePrices,
  alisFaturalari: purchaseInvoice,
  tedarikciler: supplier,
  tedarikciHareketleri: supplierMovement,
  personelHareketleri: staffMovement,
  maaslar: payProfile,
  maasOdemeleri: salaryPayment,
  ustaOdemeleri: technicianPayment,
  primOdemeleri: commissionPayment,

  isletmeBelgeleri: companyDocument,
  imzalar: savedSignature,
  gizli: null,
  sayaclar: null,
  islenen: null,
  ortalamalar: null,
};
export type CollectionName = keyof typeof collections;
