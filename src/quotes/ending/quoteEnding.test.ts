import { expect, test, vi } from 'vitest';
import { trackPendingWrite } from '#/data/pendingWrites';
import { repositoryFor } from '#/data/repositoryFor.test.support';
import { appointment } from '#/model/appointment';
import { quote } from '#/model/quote';
import { now, owner, stored } from '#/model/samples.test.support';
import { user } from '#/model/user';
import type { Fields } from '#/model/writes';
import {
  appointmentCancelOffer,
  cancelQuoteQuestion,
  cancelQuoteRefusal,
  earlierCommissionNote,
} from '#/quotes/ending/cancelQuoteTexts';
import { writeQuoteRefusal } from '#/quotes/ending/closeQuoteAsRejected';
import { quoteEnding } from '#/quotes/ending/quoteMenuRules';

vi.mock('#/data/pendingWrites');

const manager = user.read('selim', { rol: 'calisan', departmanlar: ['mudur'] }, now);
const seller = user.read('burak', { rol: 'calisan', departmanlar: ['satis'] }, now);

test.each<[Fields, owner: string | null, manager: string | null]>([
  [{}, 'sil', 'iptal'],
  [{ odenen: 100 }, 'iptal', 'iptal'],
  [{ onay: 'bekliyor' }, 'iptal', 'iptal'],
  [{ durum: 'kabul' }, 'iptal', 'iptal'],
  [{ durum: 'iptal' }, null, null],
  [{ durum: 'revize' }, null, null],
])('%j', (fields, byOwner, byManager) => {
  const offer = quote.read('q', fields, now);
  const endings = [owner, manager, seller].map((person) => quoteEnding(offer, { person, business: owner }));
  expect(endings).toEqual([byOwner, byManager, null]);
});

test('the visit may go with the quote as long as it lies ahead', () => {
  const visit = (fields: Fields) =>
    appointment.read('r', { zaman: { toDate: () => new Date('2026-12-31T06:00:00Z') }, ...fields }, now);
  const given = { randevuId: 'r' };
  const day = '31 Aralık Perşembe 09:00';
  expect(appointmentCancelOffer(given, visit({}), true).option?.detail).toBe(day);
  expect(appointmentCancelOffer(given, visit({ malzemeTalepId: 't' }), true).option?.detail).toBe(
    `${day} · depoya giden malzeme listesi de kapanır`,
  );
  const note = 'Verilen randevu iptal edilmez; gerekirse ayrıca iptal et.';
  expect(appointmentCancelOffer(given, null, true)).toEqual({ note });
  expect(appointmentCancelOffer(given, visit({}), false)).toEqual({ note });
  expect(appointmentCancelOffer(given, visit({ durum: 'tamam' }), true)).toEqual({ note: '' });
  // Somebody was there for something else already.
  expect(appointmentCancelOffer(given, visit({ verilenTeklifId: 'q' }), true)).toEqual({});
  // What was done stays owed, and whoever cancels the sale reads so.
  const written = visit({ durum: 'tamam', isId: 'j' });
  expect(appointmentCancelOffer(given, written, true).note).toContain('borcunda kalır');
  expect(appointmentCancelOffer({ randevuId: null }, null, true)).toEqual({});
});

test('a paid sale that waits in the depot: goods and money are both spoken of', () => {
  const sale = { no: 7, musteriAd: 'Ece Öz', tur: 'perakende', durum: 'kabul', iscilik: 900, odenen: 400 };
  expect(cancelQuoteQuestion(quote.read('q', sale, now), { usesCashDesk: true })).toBe(
    'T-0007 · Ece Öz · 900\u00a0₺. Ürünler depoda müşteriye teslim bekliyor; iptal edilince depodaki teslim işi de kapanır, ürün verilmez. Alınan 400\u00a0₺ işletmede kalır; iptalden sonra iade edilebilir. Ondan alınmadıysa ya da kaydı yeniden yazacaksan "Alınan ödemeler"den ödemeyi de iptal et.',
  );
  const handedOver = { ...sale, odenen: 0, teslim: 'tamam' };
  expect(cancelQuoteQuestion(quote.read('q', handedOver, now), { usesCashDesk: true })).toBe(
    'T-0007 · Ece Öz · 900\u00a0₺. Teslim edilen ürünler stoğa geri girer; geri gelmediyse sayımda düzelir.',
  );
});

test.each<[string, Fields, string]>([
  ['of last month', {}, 'Aralık 2026 primi yazıldıysa "Satışçı primi"nde düzeltilmeli.'],
  ['of this month', { sonucTarihi: stored(new Date('2027-01-02T09:00:00Z')) }, ''],
  ['of the owner', { hazirlayanUid: 'patron' }, ''],
  ['not sold', { durum: 'gonderildi' }, ''],
])('a commission that may have been written: %s', (_, fields, note) => {
  const ekip = { burak: { ad: 'Burak', departmanlar: ['satis'] } };
  const business = user.read('patron', { isletme: true, ekip }, now);
  const sold = {
    durum: 'kabul',
    hazirlayanUid: 'burak',
    sonucTarihi: stored(new Date('2026-12-31T09:00:00Z')),
  };
  const january = new Date('2027-01-05T09:00:00Z');
  expect(earlierCommissionNote(quote.read('q', { ...sold, ...fields }, now), business, january)).toBe(note);
});

const changed = 'Bu teklif bu arada değişti; iptal edilmedi. Son hâline bakıp yeniden dene.';
test.each<[Fields, string | null]>([
  [{ not: 'Köpek var' }, null],
  [{ odenen: 400 }, changed],
  [{ durum: 'kabul' }, changed],
  // Its technician would go to a customer who has cancelled.
  [{ randevuId: 'r' }, changed],
  [{ iscilik: 1200 }, changed],
  [{ musteriOnay: { ad: 'Ece Öz', tarih: stored(now) } }, changed],
  [{ durum: 'iptal' }, 'Bu teklif bu arada iptal edildi.'],
])('nothing is cancelled that was asked about before it was %j', (changes, reason) => {
  const asked = { durum: 'gonderildi', iscilik: 900 };
  const latest = quote.read('q', { ...asked, ...changes }, now);
  expect(cancelQuoteRefusal(latest, quote.read('q', asked, now))).toBe(reason);
});

test('a refusal says whether the phone knew of a signature: the server keeps a yes that it had not heard of', () => {
  const written = (musteriOnay: Fields | null) => {
    writeQuoteRefusal(repositoryFor(owner), quote.read('q', { durum: 'gonderildi', musteriOnay }, now));
    return vi.mocked(trackPendingWrite).mock.lastCall![0];
  };
  const path = 'users/patron/teklifler/q';
  expect(written(null)).toEqual([{ path, update: { durum: 'ret', musteriOnay: null } }]);
  expect(written({ ad: 'Ece Öz', tarih: stored(now) })).toEqual([{ path, update: { durum: 'ret' } }]);
});
