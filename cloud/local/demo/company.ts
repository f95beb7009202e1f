import type { Write } from '#/model/writes';
import { type Built, buildBusiness } from '#cloud/local/demo/buildBusiness';
import { onePerson } from '#cloud/local/demo/onePerson';
import { salesRepresentative } from '#cloud/local/demo/salesRepresentative';
import { commissionRate } from '#cloud/local/demo/story/payroll';
import { ownerName, team } from '#cloud/local/demo/story/people';
import { purchaseLimit } from '#cloud/local/demo/story/purchasing';
import { liveTwoYears } from '#cloud/local/demo/story/twoYears';

/** An air-conditioning and heating firm on the Asian side of Istanbul, with everybody who can work in one. */
function company(now: Date): Built {
  const { founded, documents, log, companyDocuments } = liveTwoYears(now);
  const { userNames, writes } = buildBusiness({
    owner: 'patron',
    team,
    since: founded,
    profile: {
      isletme: true,
      firmaAdi: 'Poyraz İklimlendirme',
      yetkiliAdi: ownerName,
      firmaTel: '0216 000 00 01',
      firmaAdres: 'Rasimpaşa Mah. Rıhtım Cad. 18/A, Kadıköy, İstanbul',
      firmaEposta: 'bilgi@poyraz.example',
      vergiDairesi: 'Kadıköy',
      vergiNo: '1234567890',
      fiyatKdv: 'dahil',
      meslekler: ['klima', 'kombi'],
      gizliTasindi: true,
      stokFiyatTasindi: true,
      hizmetFiyatlari: [
        { ad: 'Klima bakımı', birim: 'adet', fiyat: 2_400 },
        { ad: 'Kombi yıllık bakımı', birim: 'adet', fiyat: 2_800 },
        { ad: 'Klima montajı', birim: 'adet', fiyat: 8_500 },
        { ad: 'Arıza tespiti', birim: 'iş', fiyat: 1_600 },
      ],
      belgeOzeti: companyDocuments,
    },
    documents: {
      'gizli/sahip': { ciroHedefi: 2_000_000, cikisEsigi: 50_000, sayimEsigi: 1_000, marjUyari: 15 },
      'gizli/muhasebe': {
        primKurali: { tur: 'toplam', oran: commissionRate, hedef: 0 },
        hakedisTarifesi: [],
      },
      'gizli/teklif': { onayEsigi: 5_000, mudurIndirimSiniri: 10, iban: '' },
      'gizli/satinAlma': { satinAlmaEsigi: purchaseLimit },
      ...documents,
    },
  });
  return { userNames, writes: [...writes, ...log] };
}

const administrator = (): Built => buildBusiness({ owner: 'yonetici', profile: { rol: 'admin' } });

/** The trades are shared by all businesses. */
const trades: Write[] = [
  {
    path: 'meslekler/klima',
    set: {
      ad: 'Klima',
      turler: ['Duvar tipi klima', 'Salon tipi klima', 'Kaset tipi klima', 'Kanal tipi klima', 'Multi klima'],
      markalar: ['Arçelik', 'Bosch', 'Daikin', 'Mitsubishi Electric', 'Samsung', 'Vestel', 'Diğer'],
      secenekEtiketi: 'Kapasite',
      secenekler: ['9.000 BTU', '12.000 BTU', '18.000 BTU', '24.000 BTU', '36.000 BTU'],
      islemler: ['Bakım', 'Montaj', 'Söküm', 'Gaz dolumu', 'Arıza', 'Parça değişimi', 'Keşif'],
      bakimAy: 6,
      sira: 1,
    },
  },
  {
    path: 'meslekler/kombi',
    set: {
      ad: 'Kombi',
      turler: ['Yoğuşmalı kombi', 'Hermetik kombi', 'Bacalı kombi'],
      markalar: ['Baymak', 'Bosch', 'Demirdöküm', 'Vaillant', 'Diğer'],
      secenekEtiketi: 'Kapasite',
      secenekler: ['20 kW', '24 kW', '28 kW', '30 kW', '35 kW'],
      islemler: ['Yıllık bakım', 'Arıza', 'Montaj', 'Petek temizliği', 'Parça değişimi', 'Keşif'],
      bakimAy: 12,
      sira: 2,
    },
  },
];

export function demoCompany(now: Date): Built {
  const parts = [company(now), onePerson(now), salesRepresentative(now), administrator()];
  return {
    userNames: parts.flatMap((part) => part.userNames),
    writes: [...trades, ...parts.flatMap((part) => part.writes)],
  };
}
