import { type MaterialRequestRecord, materialRequestLines } from '#/model/materialRequest';
import { type Change, turnedInto } from '#cloud/functions/change';
import type { Step } from '#cloud/functions/log/step';

type Kind = MaterialRequestRecord['tur'];
const madeTexts: { [kind in Kind]?: string } = {
  liste: 'Malzeme istendi',
  ek: 'Ek malzeme istendi',
  iade: 'Malzeme iadesi gönderildi',
  kullanim: 'Araçtan malzeme kullanıldı',
  aktarma: 'Ekip aracına malzeme aktarıldı',
};
const deliveredTexts: { [kind in Kind]?: string } = {
  liste: 'Malzeme teslim edildi',
  ek: 'Malzeme teslim edildi',
  iade: 'Malzeme iadesi alındı',
  kabul: 'Toptancının malı teslim alındı',
  satis: 'Mal müşteriye teslim edildi',
};

/** Material on its way through depot, vehicles and jobs. */
export function materialSteps(change: Change<MaterialRequestRecord>): Step[] {
  const { before, after } = change;
  const { tur, musteriAd } = after;
  const steps: [olay: string, text: string | undefined][] = [];

  if (!before) steps.push(['istek', madeTexts[tur]]);
  const state = turnedInto(change, 'durum');
  if (state === 'hazir') steps.push(['hazir', 'Malzeme hazırlandı']);
  if (state === 'teslim') steps.push(['teslim', deliveredTexts[tur]]);
  if (state === 'reddedildi') steps.push(['ret', 'Depo onaylamadı']);
  if (state === 'iptal') steps.push(['iptal', 'Malzeme talebi iptal edildi']);

  const answer = turnedInto(change, 'ustaOnay');
  if (answer === 'onaylandi') steps.push(['onay', 'Malzemeyi aldığını onayladı']);
  if (answer === 'duzeltme') steps.push(['duzeltme', 'Teslimde düzeltme istendi']);
  if (answer === 'bekliyor' && before?.ustaOnay === 'duzeltme')
    steps.push(['duzeltmeRet', 'Düzeltme kabul edilmedi']);

  const names = materialRequestLines(after)
    .map((line) => line.ad)
    .join(', ')
    .slice(0, 300);
  return steps.flatMap(([olay, text]) =>
    text ? [{ olay: `malzeme.${olay}`, yazi: `${text}: ${names}`, musteriAd }] : [],
  );
}
