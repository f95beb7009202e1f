import { filter, firstValueFrom } from 'rxjs';
import { expect, test, vi } from 'vitest';
import { watchHeldCash } from '#/data/heldCash';
import { repositoryOf, write } from '#/data/query.test.support';
import { heldCash } from '#/model/cashCustody';
import type { Fields } from '#/model/writes';
import { buildBusiness } from '#cloud/local/demo/buildBusiness';

vi.mock('#/data/query', () => import('#/data/query.test.support'));

const at = (minute: number) => new Date(Date.UTC(2026, 0, 1, 0, minute));
const many = (count: number, record: (minute: number) => Fields) =>
  Array.from({ length: count }, (_, index) => record(index + 1));

test('cash that was taken or counted long ago is still reckoned with', async () => {
  const taken = many(1010, (minute) => ({ kisiUid: 'satis', kisiAd: 'Selin', tutar: 10, tarih: at(minute) }));
  const counted = many(1005, (minute) => ({
    kisiUid: 'satis',
    tutar: 9,
    alinanTutar: 9,
    durum: minute === 2 ? 'reddedildi' : 'onaylandi',
    tarih: at(minute),
  }));
  taken[0]!.iptal = true;
  write([
    ...buildBusiness({
      owner: 'firma',
      profile: { isletme: true },
      team: [
        { userName: 'satis', name: 'Selin', departments: ['satis'] },
        { userName: 'muhasebe', name: 'Hülya', departments: ['muhasebe'] },
      ],
    }).writes,
    ...taken.map((set, index) => ({ path: `users/firma/nakitZimmet/z${index}`, set })),
    ...counted.map((set, index) => ({ path: `users/firma/nakitTeslimleri/t${index}`, set })),
  ]);
  for (const [who, uid] of [['muhasebe'], ['satis', 'satis']] as const) {
    const { balances } = await firstValueFrom(
      watchHeldCash(repositoryOf(who), uid).pipe(filter(({ handovers }) => handovers.length > 0)),
    );
    expect(balances.map((one) => [one.name, heldCash(one)])).toEqual([['Selin', 1009 * 10 - 1004 * 9]]);
  }
});
