import { BehaviorSubject } from 'rxjs';
import { expect, test, vi } from 'vitest';
import { SharedList } from '#/data/SharedList';
import { type StockCardRecord, stockCard } from '#/model/stockCard';
import { readUserProfile } from '#/model/user';
import { notifyLowStockOnChange } from '#/notify/notifyLowStockOnChange';
import { showLocalNotification } from '#/platform/notifications';

vi.mock('#/platform/notifications', () => ({ showLocalNotification: vi.fn() }));

const cardOf = (id: string, miktar: number) => stockCard.read(id, { ad: id, miktar, kritik: 5 }, new Date());

test('a product that comes down to its minimum is told of once, and not to whom the server tells it', () => {
  const told = (isletme: boolean, departmanlar: string[]) => {
    vi.mocked(showLocalNotification).mockClear();
    const activeStockCards = new SharedList<readonly StockCardRecord[] | undefined>(undefined);
    const stop = notifyLowStockOnChange({
      activeStockCards,
      business: new BehaviorSubject(readUserProfile('patron', { isletme })),
      currentUser: new BehaviorSubject(readUserProfile('can', { departmanlar })),
    });
    for (const miktar of [4, 6, 5, 3, 9, 2]) {
      activeStockCards.next([cardOf('Vana', miktar)]);
    }
    // Of many at once there is one notice.
    for (const miktar of [9, 1]) {
      activeStockCards.next(['A', 'B', 'C', 'D'].map((id) => cardOf(id, miktar)));
    }
    stop();
    return vi.mocked(showLocalNotification).mock.calls;
  };
  const all = [
    ['Stok azaldı: Vana', 'Stokta 5 adet kaldı.'],
    ['Stok azaldı: Vana', 'Stokta 2 adet kaldı.'],
    ['Stok azaldı: 4 ürün', 'A 1 adet · B 1 adet · C 1 adet'],
  ];
  expect(told(false, [])).toEqual(all);
  expect(told(true, ['satis'])).toEqual(all);
  expect(told(true, ['depo'])).toEqual([]);
});
