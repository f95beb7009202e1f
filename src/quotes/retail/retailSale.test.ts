import { expect, test } from 'vitest';
import { customer } from '#/model/customer';
import { readUserProfile } from '#/model/user';
import { newRetailSale, rebuildEditedSale, retailSaleProblem } from '#/quotes/retail/retailSale';

const now = new Date('2026-12-30T09:30:00Z');
const team = readUserProfile('b', { isletme: true, yetkiliAdi: 'Nermin' });
const alone = readUserProfile('b', { firmaAdi: 'Poyraz' });
const seller = readUserProfile('satis', { rol: 'calisan', calisanAdi: 'Burak', departmanlar: ['satis'] });
const line = { stokId: 'vana', ad: 'Vana', miktar: 2, birim: 'adet', birimFiyat: 200, birimMaliyet: 90 };
const buyer = customer.read('ali', { ad: '', tel: '05321112233' }, now);
const sell = (person: typeof team, business: typeof team) =>
  newRetailSale({ person, business, customer: buyer, lines: [line], id: 's', no: 9, now });

test('only the owner of a team sells without being asked; costs stay with one who works alone', () => {
  expect(sell(team, team)).toMatchObject({
    tur: 'perakende',
    no: 9,
    musteriAd: '0532 111 22 33',
    gecerlilikGun: 1,
    fiyatKdv: 'yok',
    onay: 'onaylandi',
    onaylayan: 'Nermin (patron)',
    malzemeler: [{ birimMaliyet: 0 }],
  });
  expect(sell(seller, team)).toMatchObject({ onay: 'bekliyor', onaylayanUid: '', hazirlayanUid: 'satis' });
  expect(sell(alone, alone)).toMatchObject({ onay: 'bekliyor', malzemeler: [{ birimMaliyet: 90 }] });
});

test('other goods on a sale are judged anew and must cover its discount', () => {
  const sale = { ...sell(team, team), indirim: 500 };
  const changed = rebuildEditedSale(sale, [], { person: seller, business: team }, now);
  expect(changed).toMatchObject({ onay: 'bekliyor', onaylayan: 'Nermin (patron)', hazirlayanUid: 'b' });
  expect([retailSaleProblem([], 0), retailSaleProblem([line], 400), retailSaleProblem([line], 500)]).toEqual([
    'Stoktan en az bir ürün ekle.',
    null,
    'Onayda verilen 500\u00a0₺ indirim ürünlerin toplamından büyük; ürün ekle.',
  ]);
});
