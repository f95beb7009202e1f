import { type QuoteRecord, quote } from '#/model/quote';
import { type UserRecord, user } from '#/model/user';

const now = new Date('2026-12-30T09:00:00Z');

export const sampleBusiness: UserRecord = user.read(
  'isletme',
  { firmaAdi: 'Yıldız Teknik Servis', firmaTel: '02163334455', firmaAdres: 'Bağdat Caddesi 214, Kadıköy' },
  now,
);

export const sampleQuote = (lines: number): QuoteRecord =>
  quote.read(
    'teklif',
    {
      no: 42,
      musteriAd: 'Ayşe Nur Demir',
      iscilik: 6500,
      indirim: 1500,
      malzemeler: Array.from({ length: lines }, (_, index) => ({
        ad: `İzoleli bakır boru ve bağlantı parçaları, ölçü ${index + 1}`,
        miktar: 1 + (index % 9) / 2,
        birim: 'metre',
        birimFiyat: 125 * (1 + (index % 40)),
      })),
    },
    now,
  );
