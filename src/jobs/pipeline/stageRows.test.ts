import { expect, test } from 'vitest';
import { at, sampleJob } from '#/jobs/dispatch/sampleJob.test.support';
import { type StageLists, stageRows } from '#/jobs/pipeline/stageRows';
import { formatLira } from '#/kit/text/money';
import { quote } from '#/model/quote';

const now = at('10:00');
const nobody = { atananUid: null, atananAd: '' };
const lists: StageLists = {
  appointments: [
    sampleJob('16:00', { ...nobody, oncelik: 'acil', aciklama: 'Su kaçağı' }),
    sampleJob('14:30', { ...nobody, tur: 'kesif' }),
    sampleJob('09:00', { durum: 'yolda' }),
    sampleJob('08:00', { zaman: at('08:00', 31) }),
    sampleJob('11:00', { tur: 'gorusme' }),
    sampleJob('12:00', { durum: 'iptal' }),
  ],
  sales: [quote.read('t7', { no: 7, musteriAd: 'Can Ak', iscilik: 900 }, now)],
  surveysAwaitingJob: [sampleJob('13:00', { tur: 'kesif', durum: 'tamam', zaman: at('13:00', 28) })],
  jobsAwaitingCheck: [sampleJob('15:00', { durum: 'tamam', kontrol: 'eksik', zaman: at('15:00', 29) })],
};

test.each([
  ['kesif', ['Ece Öz | 14:30 · usta atanmadı | Bekliyor sonuk']],
  [
    'planlama',
    [
      `Can Ak | Satış oldu · iş günü bekliyor · T-0007 · ${formatLira(900)} | İş günü ver uyari`,
      'Ece Öz | Keşif yapıldı · iş randevusu bekliyor · 28 Aralık · Hasan Çelik | İş günü ver uyari',
      'Ece Öz | 16:00 · usta atanmadı · Su kaçağı | Atanmadı uyari acil',
      'Ece Öz | 31 Aralık 08:00 · Hasan Çelik | Planlı sonuk',
    ],
  ],
  ['sahada', ['Ece Öz | 09:00 · Hasan Çelik | Yolda bilgi']],
  ['kontrol', ['Ece Öz | 29 Aralık 15:00 · Hasan Çelik | Eksik var uyari']],
] as const)('waiting in the stage %s', (stage, expected) => {
  const rows = stageRows(stage, lists, now).map(
    ({ title, subtitle, state, tone, urgent }) =>
      `${title} | ${subtitle} | ${state} ${tone}${urgent ? ' acil' : ''}`,
  );
  expect(rows).toEqual(expected);
});
