import { teamPage } from '#/account/pages';
import { cashDeskPage } from '#/cash/pages';
import { customerEditorPage, customerListPage } from '#/customers/pages';
import { appointmentCalendarPage } from '#/jobs/pages';
import { pushScreen } from '#/kit/pages/pageStack';
import { pendingHomeTarget } from '#/kit/pages/pendingHomeTarget';
import { depotPage, vehiclesPage } from '#/materials/pages';
import type { AppointmentRecord } from '#/model/appointment';
import { countsAsWork } from '#/model/appointmentState';
import type { CustomerRecord } from '#/model/customer';
import { officeDuties } from '#/model/rights';
import { isEmployeeUser, isSalesRepresentative, type UserRecord } from '#/model/user';
import { purchaseInvoicesPage } from '#/purchasing/pages';
import { opensQuotes } from '#/quotes/pages';
import { accountantWorkbookPage } from '#/reports/pages';
import { companyInfoPage, documentSettingsPage } from '#/settings/pages';
import { editMonthlyTarget } from '#/settings/thresholds/AmountLimitDialog';
import { salesProductsPage, stockCountsPage } from '#/stock/pages';

/** What tells whether a step has reached its goal. */
interface FirstStepFacts {
  userId: string;
  business: UserRecord;
  customers: readonly CustomerRecord[];
  appointments: readonly AppointmentRecord[];
  hasStock: boolean;
  hasQuote: boolean;
}

export interface OnboardingStep {
  /** Kept on the phone once the step is done. */
  key: string;
  title: string;
  hint: string;
  open?: (business: UserRecord) => unknown;
  /** Without it, the step is done once somebody has looked at its page. */
  isDone?: (facts: FirstStepFacts) => boolean;
}

const addCustomer = () => pushScreen(customerEditorPage, {});
const openCalendar = () => pushScreen(appointmentCalendarPage);
const openQuotes = opensQuotes('acik');

const hasCustomer = ({ customers }: FirstStepFacts) => customers.length > 0;
const hasWork = ({ appointments }: FirstStepFacts) => appointments.some(countsAsWork);

const ownerFirstSteps: OnboardingStep[] = [
  {
    key: 'patron.ekip',
    title: 'Ekibini ekle',
    hint: 'Her çalışan kendi telefonundan girer, yalnız kendi işini görür.',
    open: () => pushScreen(teamPage),
    isDone: ({ business }) => Object.keys(business.ekip).length > 0,
  },
  {
    key: 'patron.is',
    title: 'İlk işini gir',
    hint: 'Randevu ver; iş ustanın telefonunda görünür.',
    open: openCalendar,
    // Finished work isn't among the appointments for long.
    isDone: (facts) => hasWork(facts) || facts.customers.some(({ sonIs }) => sonIs),
  },
  {
    key: 'patron.kdv',
    title: 'KDV dahil mi hariç mi, seç',
    hint: 'Teklifte yazar; seçmezsen fiyatına KDV eklenmez.',
    open: () => pushScreen(documentSettingsPage),
    isDone: ({ business }) => business.fiyatKdv !== '',
  },
  {
    key: 'patron.hedef',
    title: 'Aylık ciro hedefini koy',
    hint: 'Genel bakışta ayın neresinde olduğunu gösterir.',
    open: editMonthlyTarget,
    isDone: ({ business }) => business.ciroHedefi >= 1,
  },
];

const representativeFirstSteps: OnboardingStep[] = [
  {
    key: 'temsilci.musteri',
    title: 'İlk müşterini ekle',
    hint: "Listen varsa Excel'den aktarabilirsin.",
    open: addCustomer,
    isDone: hasCustomer,
  },
  {
    key: 'temsilci.urun',
    title: 'Sattığın ürünleri ekle',
    hint: 'Teklifte fiyatıyla hazır gelir.',
    open: () => pushScreen(salesProductsPage),
    isDone: ({ hasStock }) => hasStock,
  },
  {
    key: 'temsilci.teklif',
    title: 'İlk teklifini hazırla',
    hint: 'Müşteriye bağlantıyla ya da PDF olarak gönderirsin.',
    open: openQuotes,
    isDone: ({ hasQuote }) => hasQuote,
  },
];

const singlePersonFirstSteps: OnboardingStep[] = [
  {
    key: 'bireysel.firma',
    title: 'Firma bilgini ve logonu ekle',
    hint: 'Servis formunda ve teklifte görünür.',
    open: () => pushScreen(companyInfoPage),
    // Many have no logo, and their papers do without.
    isDone: ({ business }) =>
      Boolean(business.firmaAdi.trim() && (business.logo || business.firmaAdres.trim())),
  },
  {
    key: 'bireysel.musteri',
    title: 'İlk müşterini ekle',
    hint: "Listen varsa Excel'den aktarabilirsin.",
    open: addCustomer,
    isDone: hasCustomer,
  },
  {
    key: 'bireysel.randevu',
    title: 'İlk randevunu ver',
    hint: "Takvimde görünür; müşteriye WhatsApp'tan hatırlatırsın.",
    open: openCalendar,
    isDone: hasWork,
  },
  {
    key: 'bireysel.form',
    title: 'İlk işini servis formuyla kapat',
    hint: 'Form logonla ve müşterinin imzasıyla gider.',
    open: openCalendar,
    isDone: ({ business, appointments }) =>
      business.sonFormNo > 0 || appointments.some((one) => one.kapanis !== null),
  },
];

const planningSteps: OnboardingStep[] = [
  {
    key: 'plan.randevu',
    title: 'Bir işi ustaya ver',
    hint: 'Takvimde randevu aç; usta telefonunda görür.',
    open: openCalendar,
  },
  {
    key: 'plan.teklif',
    title: 'Tekliflere bak',
    hint: 'Onay bekleyenler ve kabul edilip planlanacaklar.',
    open: openQuotes,
  },
  {
    key: 'plan.musteri',
    title: 'Bir müşterinin kartını aç',
    hint: 'Bakiye, cihazlar ve son işler tek sayfada.',
    open: () => pushScreen(customerListPage),
  },
];

const isOwnVisit = ({ userId }: FirstStepFacts, one: AppointmentRecord) => one.atananUid === userId;

/** A member gets the steps of the first of his duties. */
const dutyFirstSteps: readonly (readonly [duties: readonly string[], steps: OnboardingStep[]])[] = [
  [officeDuties, planningSteps],
  [
    ['depo'],
    [
      {
        key: 'depo.sayim',
        title: 'Stoğu say',
        hint: 'Sayarken sistemdeki miktar görünmez; fark onaya gider.',
        open: () => pushScreen(stockCountsPage),
      },
      {
        key: 'depo.zimmet',
        title: 'Bir aracın seviyelerini yaz',
        hint: 'Azalan malzeme listelenir; depo oradan verir.',
        open: () => pushScreen(vehiclesPage),
      },
      {
        key: 'depo.talep',
        title: 'Gelen bir malı teslim al',
        hint: 'Siparişle karşılaştır, eksik varsa yaz.',
        open: () => pushScreen(depotPage),
      },
    ],
  ],
  [
    ['muhasebe'],
    [
      {
        key: 'muhasebe.kasa',
        title: 'Kasaya bak',
        hint: 'Bugün giren ve çıkan para, bekleyen alacaklar.',
        open: () => pushScreen(cashDeskPage),
      },
      {
        key: 'muhasebe.fatura',
        title: 'Gelen bir faturayı gir',
        hint: 'Faturayı okut; mal kabulü depoya gider.',
        open: () => pushScreen(purchaseInvoicesPage),
      },
      {
        key: 'muhasebe.dokum',
        title: 'Ay sonu dökümünü indir',
        hint: 'Mali müşavire tek Excel dosyası.',
        open: () => pushScreen(accountantWorkbookPage),
      },
    ],
  ],
  [
    ['satis'],
    [
      {
        key: 'satis.musteri',
        title: 'İlk müşterini ekle',
        hint: 'Eklediğin müşteri senin listende durur.',
        open: addCustomer,
        isDone: ({ customers, userId }) => customers.some((one) => one.satisciUid === userId),
      },
      {
        key: 'satis.teklif',
        title: 'İlk teklifini hazırla',
        hint: 'Gerekirse onaya gider; müşteriye bağlantıyla gönderirsin.',
        open: openQuotes,
        isDone: ({ hasQuote }) => hasQuote,
      },
    ],
  ],
  [
    ['usta'],
    [
      {
        key: 'usta.arac',
        title: 'Aracındaki malzemeye bak',
        hint: 'Eksilen kalem için depodan yenileme istersin.',
        open: () => pendingHomeTarget.set('arac'),
      },
      {
        key: 'usta.yola',
        title: 'İşe çıkarken "Yola çıktım" de',
        hint: 'İşin kartında; istersen müşteriye haber verirsin.',
        isDone: (facts) =>
          facts.appointments.some(
            (one) => isOwnVisit(facts, one) && ['yolda', 'basladi', 'tamam'].includes(one.durum),
          ),
      },
      {
        key: 'usta.bitir',
        title: 'İlk işini fotoğraf ve imzayla bitir',
        hint: 'Eksik adım varsa "İşi bitir" nedenini yazar.',
        isDone: (facts) => facts.appointments.some((one) => isOwnVisit(facts, one) && one.durum === 'tamam'),
      },
    ],
  ],
];

/** What a new member of his kind does first. */
export function firstStepsForMember(person: UserRecord, business: UserRecord): OnboardingStep[] {
  if (isEmployeeUser(person)) {
    if (!business.isletme) return [];
    return (
      dutyFirstSteps.find(([duties]) => duties.some((duty) => person.departmanlar.includes(duty)))?.[1] ?? []
    );
  }
  if (isSalesRepresentative(business)) return representativeFirstSteps;
  return business.isletme ? ownerFirstSteps : singlePersonFirstSteps;
}

/** What was done once stays done, also when its records have gone since. */
export const completedFirstSteps = (
  steps: readonly OnboardingStep[],
  stored: ReadonlySet<string>,
  facts: FirstStepFacts,
): string[] => steps.filter(({ key, isDone }) => stored.has(key) || isDone?.(facts)).map(({ key }) => key);
