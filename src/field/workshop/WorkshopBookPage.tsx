import { useQuery } from '#/account/useQuery';
import { pickCustomer } from '#/customers/choice/pickCustomer';
import { watchWorkshopIntakes } from '#/data/customerQueries';
import { intakeFormPage } from '#/field/pages';
import { IntakeCard } from '#/field/workshop/IntakeCard';
import { FloatingAction } from '#/kit/frames/FloatingAction';
import { PageColumn } from '#/kit/frames/PageColumn';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { SectionHeading } from '#/kit/frames/SectionHeading';
import { TopBar } from '#/kit/frames/TopBar';
import { pushScreen } from '#/kit/pages/pageStack';
import { usePage } from '#/kit/pages/usePage';
import { EmptyState } from '#/kit/views/EmptyState';
import { LoadingView } from '#/kit/views/LoadingView';
import { Note } from '#/kit/views/Note';
import { NotOpenedView } from '#/kit/views/NotOpenedView';
import { customerDisplayName } from '#/model/customer';
import type { WorkshopIntake } from '#/model/workshopIntake';
import IconRepair from '~icons/ic/outline-home-repair-service';
import IconAdd from '~icons/ic/round-add';

/** "Atölyedeki cihazlar": what was taken in for repair, until it is back with its owner. */
export function WorkshopBookPage() {
  const { isOpen } = usePage();
  const intakes = useQuery(watchWorkshopIntakes);

  async function startWorkshopIntake() {
    const customer = await pickCustomer();
    if (!customer || !isOpen()) return;
    const { id, tel } = customer;
    pushScreen(intakeFormPage, { customer: { id, tel, ad: customerDisplayName(customer) } });
  }

  return (
    <>
      <TopBar title="Atölyedeki cihazlar" />
      <PageWidthBox>
        {intakes.value && <Intakes intakes={intakes.value} />}
        {!intakes.value &&
          (intakes.error ? (
            <NotOpenedView message="Atölye kayıtları açılamadı." onRetry={intakes.retry} />
          ) : (
            <LoadingView />
          ))}
      </PageWidthBox>
      <FloatingAction icon={IconAdd} label="Cihaz al" onPressed={startWorkshopIntake} />
    </>
  );
}

const sections = [
  { state: 'atolyede', title: 'Atölyede' },
  { state: 'hazir', title: 'Hazır, teslim bekliyor' },
  { state: 'iade', title: 'Geri verilen' },
] as const;

function Intakes({ intakes }: { intakes: readonly WorkshopIntake[] }) {
  return (
    <PageColumn gap={16}>
      <Note>
        Onarım için alınan cihaza teslim belgesi verilir; WhatsApp'la gönderilebilir. Evde yapılan onarımda
        gerekmez.
      </Note>
      {intakes.length === 0 && (
        <EmptyState
          icon={IconRepair}
          title="Atölyede cihaz yok"
          message="Onarıma aldığın cihazı kaydet, teslim belgesini müşteriye gönder."
        />
      )}
      {sections
        .map((section) => ({ ...section, found: intakes.filter(({ durum }) => durum === section.state) }))
        .filter(({ found }) => found.length > 0)
        .map(({ state, title, found }) => (
          <section key={state}>
            <SectionHeading title={`${title} (${found.length})`} />
            {found.map((one) => (
              <IntakeCard key={one.id} intake={one} />
            ))}
          </section>
        ))}
    </PageColumn>
  );
}
