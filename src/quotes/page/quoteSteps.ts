import { formatDayMonth } from '#/kit/text/dates';
import { formatLira } from '#/kit/text/money';
import { appointmentGiversText } from '#/model/appointmentGivers';
import { isDiscountCleared, isRetailSale, isSignedByCustomer, type QuoteRecord } from '#/model/quote';
import { quoteOpenBalance, quoteRestText } from '#/model/quoteBalance';
import {
  daysToInvoiceDeadline,
  isAwaitingFollowUp,
  isOwnAcceptedQuoteWithoutAppointment,
} from '#/model/quoteLists';
import { computeUserRights, plansOnlyIfAllowed, type UserRights } from '#/model/rights';
import { type Actor, isSalesRepresentative, type UserRecord } from '#/model/user';
import { needsApprovalBeforeSend } from '#/quotes/approval/approvalRules';
import { lockOfGoods, mayBeReplaced } from '#/quotes/changeRules';

export type QuoteAction =
  | 'requestApproval'
  | 'edit'
  | 'revise'
  | 'openNewVersion'
  | 'openStages'
  | 'recordClosing'
  | 'askResult'
  | 'callCustomer'
  | 'askLater'
  | 'lose'
  | 'refuse'
  | 'sell'
  | 'plan'
  | 'openVisit'
  | 'reopen'
  | 'takePayment'
  | 'signContract'
  | 'awaitContract'
  | 'sendContract'
  | 'cancelAsApprover';

export interface QuoteStepButton {
  action: QuoteAction;
  label: string;
  disabled?: boolean;
}
/** A sentence, or buttons side by side. */
type QuoteStep = string | QuoteStepButton[];

interface QuoteSituation extends Actor {
  /** His record is loaded: the editors need it. */
  customerIsKnown: boolean;
  stages: { done: number; all: number };
  now: Date;
}

interface Here extends QuoteSituation {
  quote: QuoteRecord;
  rights: UserRights;
}

/** Where a quote stands, and what comes next for this person. What can be sent of it stands apart. */
export function quoteSteps(quote: QuoteRecord, situation: QuoteSituation): QuoteStep[] {
  const here = { ...situation, quote, rights: computeUserRights(situation.person, situation.business) };
  if (quote.durum === 'taslak' && needsApprovalBeforeSend(quote, here)) return approvalSteps(here);
  if (quote.durum === 'iptal') return [];
  if (quote.durum === 'revize') {
    const label = 'Revize edildi · yeni sürümü aç';
    return [[{ action: 'openNewVersion', label, disabled: !quote.sonrakiId }]];
  }
  return [...workSteps(here), ...revisionSteps(here), ...outcomeSteps(here)];
}

function outcomeSteps(here: Here): QuoteStep[] {
  if (isSalesRepresentative(here.business)) return representativeSteps(here);
  return here.business.isletme ? businessSteps(here) : singleAccountSteps(here);
}

function approvalSteps({ quote, rights, customerIsKnown }: Here): QuoteStep[] {
  const isWaiting = quote.onay === 'bekliyor';
  if (!rights.canSell) {
    return [
      isWaiting ? 'Teklif onay bekliyor.' : 'Teklif henüz onaya gönderilmedi; onaya hazırlayan gönderir.',
    ];
  }
  if (isWaiting) return [[{ action: 'requestApproval', label: 'Onay bekleniyor', disabled: true }]];
  return quote.onay === 'revize' || quote.onay === 'reddedildi'
    ? [[{ action: 'edit', label: 'Revize et · yeniden onaya gönder', disabled: !customerIsKnown }]]
    : [[{ action: 'requestApproval', label: 'Onaya gönder' }]];
}

/** A sold job is followed to its invoice. */
function workSteps({ quote, business, rights, stages, now }: Here): QuoteStep[] {
  if (!business.isletme || quote.durum !== 'kabul') return [];
  const buttons: QuoteStepButton[] = isRetailSale(quote)
    ? []
    : [{ action: 'openStages', label: `İş aşamaları · ${stages.done}/${stages.all}` }];
  if (rights.approvesQuotes || rights.usesCashDesk)
    buttons.push({ action: 'recordClosing', label: closingLabel(quote, now) });
  return buttons.length > 0 ? [buttons] : [];
}

export function closingLabel(quote: QuoteRecord, now: Date): string {
  const daysLeft = daysToInvoiceDeadline(quote, now);
  const invoice = quote.faturaNo.trim() ? `fatura ${quote.faturaNo.trim()}` : 'fatura yok';
  return [
    'Kapanış',
    ...(quote.farkTutar > 0 ? [`satışçıya ${formatLira(quote.farkTutar)}`] : []),
    daysLeft !== null && daysLeft < 0 ? 'fatura süresi geçti' : invoice,
  ].join(' · ');
}

function revisionSteps({ quote, business, rights, customerIsKnown }: Here): QuoteStep[] {
  const mayRevise = (rights.canSell || !business.isletme) && mayBeReplaced(quote);
  const label = 'Revize et · düzeltip yeniden gönder';
  return mayRevise ? [[{ action: 'revise', label, disabled: !customerIsKnown }]] : [];
}

const reopening = (label: string): QuoteStep => [{ action: 'reopen', label }];
const sale: QuoteStep = [
  { action: 'lose', label: 'Olmadı' },
  { action: 'sell', label: 'Oldu · satış' },
];
const counterSale: QuoteStep = [{ action: 'sell', label: 'Satış oldu · ödeme al' }];
const payment = (quote: QuoteRecord): QuoteStep[] =>
  quoteOpenBalance(quote) > 0
    ? [[{ action: 'takePayment', label: `Ödeme al · ${quoteRestText(quote)}` }]]
    : [];

/** Who has answered isn't asked what he thinks. */
function askResult({ quote, now, customerIsKnown }: Here): QuoteStep {
  if (quote.musteriCevap)
    return [
      { action: 'callCustomer', label: 'Müşteriyi ara', disabled: !customerIsKnown },
      { action: 'askLater', label: '3 gün sonra sor' },
    ];
  const isDue = isAwaitingFollowUp(quote, now);
  return [
    {
      action: 'askResult',
      label: isDue ? 'Dönüş günü geçti · sonucu sor' : 'Müşteriye sonucu sor',
    },
  ];
}

/** The customer's yes is worth a day in the calendar. */
const planning = ({ customerIsKnown }: Here, label: string): QuoteStepButton => ({
  action: 'plan',
  label,
  disabled: !customerIsKnown,
});
const planned: QuoteStep = [{ action: 'openVisit', label: 'Randevuya çevrildi · aç' }];

const signedBeforeWork = 'Müşteri teklifi onayladı. Randevu verince iş açılır.';
const signedText = 'Müşteri teklifi onayladı. Satışı kaydet; ödemeyi şimdi ya da sonra alırsın.';

function singleAccountSteps(here: Here): QuoteStep[] {
  const { quote } = here;
  if (quote.randevuId) return [planned];
  if (quote.durum === 'ret') return [reopening('Reddi geri al')];
  if (isRetailSale(quote)) return quote.durum === 'kabul' ? payment(quote) : [counterSale];
  const answer: QuoteStep[] = [];
  if (isSignedByCustomer(quote)) answer.push(signedBeforeWork);
  else if (quote.durum === 'gonderildi') answer.push(askResult(here));
  const refusal: QuoteStepButton = { action: 'refuse', label: 'Reddedildi' };
  return [...answer, [refusal, planning(here, 'Kabul · randevu ver')]];
}

function representativeSteps(here: Here): QuoteStep[] {
  const { quote } = here;
  if (quote.durum === 'ret') return [reopening('Olmadı kararını geri al')];
  if (quote.durum === 'kabul') return payment(quote);
  if (isSignedByCustomer(quote)) return [signedText, sale];
  return [
    quote.durum === 'gonderildi' ? askResult(here) : 'Önce teklifi gönder; sonucu ondan sonra sorarsın.',
    sale,
  ];
}

function businessSteps(here: Here): QuoteStep[] {
  const { quote, rights } = here;
  if (quote.durum === 'ret') return rights.canSell ? [reopening('Reddi geri al')] : [];
  if (quote.durum === 'kabul') return acceptedSteps(here);
  if (quote.durum === 'taslak' && !quote.musteriOnay) return draftSteps(here);
  if (!rights.canSell) return [];
  const isSigned = isSignedByCustomer(quote);
  if (!rights.isOffice || isRetailSale(quote)) return [isSigned ? signedText : askResult(here), sale];
  const answer = isSigned ? signedBeforeWork : askResult(here);
  const refusal: QuoteStepButton = { action: 'lose', label: 'Müşteri reddetti' };
  return [answer, [refusal, planning(here, 'Müşteri kabul etti · randevu ver')]];
}

function draftSteps({ quote, rights }: Here): QuoteStep[] {
  if (isRetailSale(quote) && isDiscountCleared(quote)) {
    return rights.canSell
      ? [
          'Perakende satış: iş açılmaz; satış kaydedilince ürünleri depo müşteriye teslim eder, ödeme sonraya kalsa da.',
          counterSale,
        ]
      : ['Perakende satış onaylandı; satışı satış ya da müdür kaydeder. Ödeme ondan sonra buradan alınır.'];
  }
  if (quote.onay === 'reddedildi') {
    return rights.approvesQuotes
      ? [
          'Satışçı revize edip yeniden onaya gönderebilir. İptal edersen teklif kapanır, revize edilemez.',
          [{ action: 'cancelAsApprover', label: 'İptal et · işlemi kapat' }],
        ]
      : ['Teklif onaylanmadı; revize edip yeniden onaya gönder.'];
  }
  return [
    quote.onay === 'bekliyor'
      ? 'Teklif onay bekliyor. Onaylanınca müşteriye gönderilir; müşterinin cevabı ondan sonra girilir.'
      : 'Önce teklifi müşteriye gönder; müşterinin cevabı ondan sonra girilir.',
  ];
}

function acceptedSteps(here: Here): QuoteStep[] {
  const { quote, business, person, rights } = here;
  const money = rights.takesPayments ? payment(quote) : [];
  if (isRetailSale(quote)) {
    const fixed = rights.canSell ? retailEditLockReason(quote, rights) : '';
    return [deliveryText(quote), ...(fixed ? [fixed] : []), ...money];
  }
  const papers = [...contractStep(here), ...money];
  if (quote.randevuId) return rights.isOffice ? [planned, ...papers] : papers;
  const givesIt = rights.isOffice || isOwnAcceptedQuoteWithoutAppointment(rights, quote, person.id);
  return [
    givesIt
      ? [planning(here, 'Satış oldu · randevu ver')]
      : `Satış oldu. Randevuyu ${whoGivesAppointments(quote, business)} verecek.`,
    ...papers,
  ];
}

/** For businesses that have a contract text of their own. */
function contractStep({ quote: { sozlesme }, business, rights }: Here): QuoteStep[] {
  if (!sozlesme) {
    const isDue = rights.canSell && business.sozlesmeMetni.trim();
    return isDue ? [[{ action: 'signContract', label: 'Sözleşmeyi imzalat' }]] : [];
  }
  if (sozlesme.satisciImza) {
    const label = `Sözleşme imzalı (${formatDayMonth(sozlesme.tarih)}) · PDF gönder`;
    return [[{ action: 'sendContract', label }]];
  }
  return rights.canSell
    ? [[{ action: 'signContract', label: 'Sözleşmeyi imzala · firma imzası eksik' }]]
    : [[{ action: 'awaitContract', label: 'Sözleşme · firma imzası bekleniyor' }]];
}

function deliveryText({ teslim, teslimTarihi }: QuoteRecord): string {
  if (teslim !== 'tamam') return 'Perakende satış · depo müşteriye teslim edecek.';
  const day = teslimTarihi ? ` (${formatDayMonth(teslimTarihi)})` : '';
  return `Perakende satış · depo teslim etti${day}.`;
}

const lockTexts = {
  paid: 'Ödemesi alınan satış düzenlenmez: önce ödemeyi iptal et ya da satışı iptal edip yeniden yap.',
  handedOver: 'Depo teslime başladı; satış düzenlenmez. Satışı iptal edip yeniden yap.',
  invoiced: `Faturası kesilen satış düzenlenmez: önce "Kapanış"ta fatura no'yu sil.`,
};

/** Who approves quotes cancels them too; others have to ask. */
function retailEditLockReason(sale: QuoteRecord, { approvesQuotes }: UserRights): string {
  const lock = lockOfGoods(sale);
  if (!lock) return '';
  return approvesQuotes
    ? lockTexts[lock]
    : 'Satış artık düzenlenmez: patron ya da müdür iptal edince yeniden yap.';
}

function whoGivesAppointments({ hazirlayanUid }: QuoteRecord, { ekip }: UserRecord): string {
  const preparer = ekip[hazirlayanUid];
  const givesHimself = preparer?.randevuVerir && !preparer.durdu && plansOnlyIfAllowed(preparer.departmanlar);
  return appointmentGiversText(givesHimself ? preparer.ad.trim() || 'Satışçı' : '');
}
