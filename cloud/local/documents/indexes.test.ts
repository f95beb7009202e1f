import { describe, expect, it } from 'vitest';
import { requireIndex } from '#cloud/local/documents/indexes';
import type { Filter, StructuredQuery } from '#cloud/local/documents/types';

const operators: { [sign: string]: string } = {
  '==': 'EQUAL',
  '>': 'GREATER_THAN',
  '<': 'LESS_THAN',
  in: 'IN',
  has: 'ARRAY_CONTAINS',
};

/** "kasa: tur==, tarih>, tarih-" = filters on `tur` and `tarih`, newest `tarih` first. "sum tutar" sums. */
function ask(text: string, allDescendants = false): void {
  const [collectionId = '', rest = ''] = text.split(': ');
  const query: StructuredQuery = { from: [{ collectionId, allDescendants }], orderBy: [] };
  const filters: Filter[] = [];
  const sums: string[] = [];
  for (const word of rest.split(', ').filter(Boolean)) {
    const [, fieldPath = '', sign = ''] = /^(?:sum )?(\w+?) ?(==|>|<|in|has|[+-])?$/.exec(word)!;
    const field = { fieldPath };
    if (word.startsWith('sum ')) sums.push(fieldPath);
    else if (sign === '+' || sign === '-')
      query.orderBy!.push({ field, direction: sign === '-' ? 'DESCENDING' : 'ASCENDING' });
    else filters.push({ fieldFilter: { field, op: operators[sign] as 'EQUAL', value: { nullValue: null } } });
  }
  if (filters.length > 0) query.where = { compositeFilter: { op: 'AND', filters } };
  requireIndex(
    query,
    sums.map((fieldPath) => ({ alias: fieldPath, sum: { field: { fieldPath } } })),
  );
}

describe('what the phone asks is served', () => {
  it.each([
    'users: isletmeUid==',
    'teklifler: tarih-',
    'teklifler: hazirlayanUid==, tarih-',
    'teklifler: hazirlayanUid==, musteriId==',
    'teklifler: durum==, sonucTarihi>, sonucTarihi<',
    'teklifler: farkTutar>',
    'teklifler: hazirlayanUid==, durum==, kararTarihi<, kararTarihi-',
    'teklifler: durum==, kararTarihi<, kararTarihi-',
    'teklifler: hazirlayanUid==, durum==, sum toplam',
    'teklifler: durum==, sum toplam',
    'teklifler: hazirlayanUid==, durum==, randevuId==',
    'randevular: satisciUid==, zaman>, zaman+',
    'randevular: satisciUid==, durum in, zaman>, zaman<, zaman+',
    'randevular: durum==, zaman>, zaman-',
    'randevular: durum==, zaman>, zaman+',
    'randevular: atananUid==, durum==, zaman-',
    'randevular: tur==, durum==, zaman-',
    'randevular: atananUid==, durum==, tur==, sum hakedis',
    'randevular: atananUid==, durum==, hakedisOdeme>, sum hakedis',
    'musteriler: satisciUid==, guncelleme-',
    'stokHareketleri: stokId==, tarih-',
    'rezervasyonlar: stokIdler has',
    'malzemeTalepleri: ustaUid in, tarih-',
    'malzemeTalepleri: tasiyici==, tur==, durum in',
    'tedarikciHareketleri: sum tutar',
    'tedarikciHareketleri: tedarikciId==, tur==, iptal==, sum tutar',
    'personelHareketleri: kisiUid==, yon==, sum etki',
    'ustaOdemeleri: ustaUid==, tur==, iptal==, sum tutar',
    'islemGecmisi: isletmeUid==, tarih>, tarih-',
    'kasa: tarih==, tarih-',
  ])('%s', (query) => ask(query));

  it('everywhere by the keys of public pages', () => ask('musteriLinkleri: anahtar==', true));
});

describe('what the hosted cloud would refuse is refused, with the missing index', () => {
  it.each([
    ['kasa: tur==, tarih-', 'kasa (tur ASCENDING, tarih DESCENDING)'],
    ['teklifler: hazirlayanUid==, tarih+', 'teklifler (hazirlayanUid ASCENDING, tarih ASCENDING)'],
    ['teklifler: durum==, sonucTarihi>, sonucTarihi-', 'teklifler (durum ASCENDING, sonucTarihi DESCENDING)'],
    ['kasa: tarih-, tutar+', 'kasa (tarih DESCENDING, tutar ASCENDING)'],
    ['kasa: tur==, sum tutar', 'kasa (tur ASCENDING, tutar ASCENDING)'],
    ['rezervasyonlar: stokIdler has, tarih+', 'rezervasyonlar (stokIdler CONTAINS, tarih ASCENDING)'],
    [
      'musteriler: satisciUid==, arsiv==, guncelleme-',
      'musteriler (satisciUid ASCENDING, arsiv ASCENDING, guncelleme DESCENDING)',
    ],
  ])('%s', (query, index) => {
    expect(() => ask(query)).toThrow(
      expect.objectContaining({ status: 'FAILED_PRECONDITION', message: expect.stringContaining(index) }),
    );
  });

  it('a field that is indexed in each collection only', () => {
    expect(() => ask('isler: kalan==', true)).toThrow(/isler \(kalan ASCENDING\), scope COLLECTION_GROUP/);
  });

  it('one way through an "or"', () => {
    const either: Filter[] = ['hazirlayanUid', 'musteriId'].map((fieldPath) => {
      return { fieldFilter: { field: { fieldPath }, op: 'EQUAL', value: { stringValue: 'a' } } };
    });
    const query = (filters: Filter[]): StructuredQuery => ({
      from: [{ collectionId: 'teklifler' }],
      where: { compositeFilter: { op: 'OR', filters } },
      orderBy: [{ field: { fieldPath: 'tarih' }, direction: 'DESCENDING' }],
    });
    requireIndex(query(either.slice(0, 1)));
    expect(() => requireIndex(query(either))).toThrow(/musteriId ASCENDING, tarih DESCENDING/);
  });
});
