import { addDays, addMonths } from '#/kit/text/calendar';
import { checklist } from '#/model/checklist';
import {
  type CompanyDocumentRecord,
  companyDocument,
  companyDocumentSummaries,
} from '#/model/companyDocument';
import { labourListDocuments } from '#/model/labourList';
import { savedSignature } from '#/model/savedSignature';
import { supplier } from '#/model/supplier';
import { teamVehicle } from '#/model/teamVehicle';
import { vehicleLevelChanges } from '#/model/vehicleLevels';
import type { Fields } from '#/model/writes';
import { checklists } from '#cloud/local/demo/story/checklists';
import type { Firm } from '#cloud/local/demo/story/Firm';
import { wholesalers } from '#cloud/local/demo/story/goods';
import { labourRows } from '#cloud/local/demo/story/labour';
import { holderOf, nameOf, ownerName, teamVan, technicians } from '#cloud/local/demo/story/people';
import { scribble } from '#cloud/local/demo/story/scribble';
import { levelsOf } from '#cloud/local/demo/story/vehicles';

/** What a firm has before its first customer calls. */
export function furnish(firm: Firm): void {
  for (const [id, { ad, tel, vkn }] of Object.entries(wholesalers))
    firm.write(`tedarikciler/${id}`, supplier.whole({ ad, tel, vkn, not: '', adres: '' }));
  for (const one of Object.values(checklists)) firm.write(`kontrolListeleri/${one.id}`, checklist.whole(one));
  const { id, ...van } = teamVan;
  const written = { olusturma: firm.now, guncelleme: firm.now, yazan: nameOf('mudur') };
  firm.write(`ekipAraclari/${id}`, { ...teamVehicle.whole(van), ...written });
  for (const holder of new Set(technicians.map(holderOf))) {
    const levels = vehicleLevelChanges(null, Object.values(levelsOf()), nameOf('depo'));
    firm.write(`aracSeviyeleri/${holder}`, levels);
  }
  firm.write('imzalar/patron', savedSignature.whole({ png: scribble, ad: ownerName, tarih: firm.now }));
}

export function publishLabourPrices(firm: Firm): void {
  const { fiyatlar, hakedis } = labourListDocuments(labourRows, nameOf('patron'));
  firm.write('iscilik/fiyatlar', fiyatlar);
  firm.write('iscilik/hakedis', hakedis);
}

/** One has run out, one soon will. Gives what the business record keeps of them. */
export function fileCompanyDocuments(firm: Firm): Fields[] {
  const { today } = firm;
  const file = (
    id: string,
    tur: CompanyDocumentRecord['tur'],
    ad: string,
    daysLeft: number | null,
    more: Partial<CompanyDocumentRecord> = {},
  ): CompanyDocumentRecord => ({
    ...companyDocument.read(id, {}, today),
    tur,
    ad,
    no: `${id.length}${id.charCodeAt(0)}-2024`,
    alinma: addMonths(today, -20),
    bitis: daysLeft === null ? null : addDays(today, daysLeft),
    ...more,
  });
  const documents = [
    file('hyb', 'tse_hyb', 'TSE Hizmet Yeterlilik Belgesi', 210, { veren: 'TSE', pdf: true }),
    file('fgaz', 'fgaz', 'F-gaz şirket belgesi (TS 13905)', 24, { veren: 'TSE', pdf: true }),
    file('myk1', 'myk', 'MYK Mesleki Yeterlilik Belgesi', 640, { kisi: nameOf('usta1') }),
    file('myk2', 'myk', 'MYK Mesleki Yeterlilik Belgesi', -9, { kisi: nameOf('usta2') }),
    file('dogalgaz', 'dogalgaz', 'Doğalgaz iç tesisat yetki belgesi', 95),
    file('ustalik', 'ustalik', 'Ustalık belgesi', null, { kisi: nameOf('usta1') }),
  ];
  for (const one of documents) firm.write(`isletmeBelgeleri/${one.id}`, companyDocument.whole(one));
  return companyDocumentSummaries(documents);
}
