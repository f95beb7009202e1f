import { addDays, addMonths, atTime, startOfMonth } from '#/kit/text/calendar';
import { monthKey } from '#/kit/text/dates';
import { notACost } from '#/model/cashMovement';
import { recurringExpenseToMap } from '#/model/recurringExpense';
import type { Firm } from '#cloud/local/demo/story/Firm';
import { enterCash } from '#cloud/local/demo/story/money';

/** Paid every month, as of today. */
const monthly = {
  kira: { ad: 'Dükkân ve depo kirası', tutar: 62_000, kategori: 'Kira', gun: 1 },
  elektrik: { ad: 'Elektrik faturası', tutar: 8_400, kategori: 'Fatura', gun: 18 },
  internet: { ad: 'İnternet ve telefon', tutar: 3_900, kategori: 'Fatura', gun: 12 },
  musavir: { ad: 'Mali müşavir', tutar: 9_500, kategori: 'Diğer', gun: 25 },
  sigorta: { ad: 'Araç sigortaları', tutar: 6_800, kategori: 'Diğer', gun: 28 },
};

export function writeRecurringExpenses(firm: Firm): void {
  for (const [id, { ad, tutar, kategori, gun }] of Object.entries(monthly)) {
    const one = { ad, tutar, kategori, gun, aktif: true, sonAy: null, olusturma: firm.now };
    firm.write(`kasaTanimlari/${id}`, recurringExpenseToMap({ ...one, tutar: firm.priced(tutar) }));
    payMonthly(firm, id as keyof typeof monthly, startOfMonth(firm.now, 1));
  }
}

function payMonthly(firm: Firm, id: keyof typeof monthly, month: Date): void {
  const { ad, tutar, kategori, gun } = monthly[id];
  firm.diary.at(atTime(addDays(month, gun - 1), 10), () => {
    firm.diary.at(firm.workday(0, 10, 30), () => {
      const paid = firm.priced(tutar);
      enterCash(firm, { tutar: paid, kategori, aciklama: ad, kaynak: 'tekrar', kaynakId: id });
      firm.change(`kasaTanimlari/${id}`, { tutar: paid, sonAy: monthKey(month) });
    });
    payMonthly(firm, id, addMonths(month, 1));
  });
}

/** Small things that accounting types in. */
export function payPettyExpense(firm: Firm): void {
  const [kategori, aciklama, least, most] = firm.chance.one([
    ['Yakıt', 'Transit mazot', 2_800, 3_900],
    ['Yakıt', 'Yiğit’in aracı', 1_700, 2_400],
    ['Malzeme alımı', 'Nalbur', 250, 900],
    ['Diğer', 'Öğle yemeği', 900, 1_600],
    ['Diğer', 'Araç yıkama ve otopark', 400, 800],
  ] as const);
  const tutar = firm.priced(firm.chance.whole(least, most));
  enterCash(firm, { tutar, kategori, aciklama });
}

/** Taxes of the month. What good ones leave over the owner takes out, and brings back before lean ones. */
export function settleWithStateAndOwner(firm: Firm): void {
  enterCash(firm, { tutar: firm.priced(130_000), kategori: 'Diğer', aciklama: 'KDV, muhtasar ve SGK' });
  const surplus = Math.floor((firm.cash - firm.priced(1_300_000)) / 10_000) * 10_000;
  if (surplus > 0) enterCash(firm, { tutar: surplus, kategori: notACost, aciklama: 'Ortak kâr payı' });
  if (surplus < 0)
    enterCash(firm, {
      gider: false,
      tutar: -surplus,
      kategori: 'Diğer gelir',
      aciklama: 'Ortağın kasaya koyduğu',
    });
}
