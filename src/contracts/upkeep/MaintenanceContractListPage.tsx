import { EMPTY } from 'rxjs';
import { useAppState, useBusiness, useRights } from '#/account/appState';
import { useQuery } from '#/account/useQuery';
import { maintenanceContractEditorPage } from '#/contracts/pages';
import { contractsWithoutFee } from '#/contracts/upkeep/periodFees';
import { showContractPlanSheet } from '#/customers/card/showContractPlanSheet';
import { pickCustomer } from '#/customers/choice/pickCustomer';
import { watchContracts } from '#/data/contractQueries';
import { showContractFees } from '#/data/jobQueries';
import { useLive } from '#/data/useLive';
import { useWatch } from '#/data/useWatch';
import { FloatingAction } from '#/kit/frames/FloatingAction';
import { PageColumn } from '#/kit/frames/PageColumn';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { SectionHeading } from '#/kit/frames/SectionHeading';
import { TopBar } from '#/kit/frames/TopBar';
import { pushScreen } from '#/kit/pages/pageStack';
import { usePage } from '#/kit/pages/usePage';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { useNow } from '#/kit/useNow';
import { EmptyState } from '#/kit/views/EmptyState';
import { LoadingView } from '#/kit/views/LoadingView';
import { NavigationCard } from '#/kit/views/NavigationCard';
import { Note } from '#/kit/views/Note';
import { NotOpenedView } from '#/kit/views/NotOpenedView';
import type { ContractRecord } from '#/model/contract';
import { contractRowTexts } from '#/model/contractRow';
import { latestContractVisits } from '#/model/contractVisits';
import { type CustomerRecord, customer, findCustomerById } from '#/model/customer';
import IconRepeat from '~icons/ic/baseline-event-repeat';
import IconAdd from '~icons/ic/round-add';

/** "Bakım sözleşmeleri": whose devices are looked after regularly, the next visit first. */
export function MaintenanceContractListPage() {
  const { isOffice: plans } = useRights();
  const { isOpen } = usePage();
  const contracts = useQuery(watchContracts);

  async function startNewContract() {
    const chosen = await pickCustomer();
    if (chosen && isOpen()) pushScreen(maintenanceContractEditorPage, { customer: chosen });
  }

  return (
    <>
      <TopBar title="Bakım sözleşmeleri" />
      <PageWidthBox>
        {contracts.value && <Contracts contracts={contracts.value} plans={plans} />}
        {!contracts.value &&
          (contracts.error ? (
            <NotOpenedView message="Sözleşmeler açılamadı." onRetry={contracts.retry} />
          ) : (
            <LoadingView />
          ))}
      </PageWidthBox>
      {plans && <FloatingAction icon={IconAdd} label="Sözleşme ekle" onPressed={startNewContract} />}
    </>
  );
}

function Contracts({ contracts, plans }: { contracts: readonly ContractRecord[]; plans: boolean }) {
  const { customers, openAppointments } = useAppState();
  const { isletme } = useBusiness();
  const now = useNow();
  const visits = latestContractVisits(useLive(openAppointments) ?? []);
  const unwritten = useContractsWithoutFee(contracts, now);
  const open = (one: ContractRecord) =>
    plans
      ? pushScreen(maintenanceContractEditorPage, {
          customer: customerOf(one, customers.value ?? []),
          contract: one,
        })
      : showContractPlanSheet(one);
  const groups = [
    { title: 'Aktif', found: contracts.filter(({ durum }) => durum === 'aktif') },
    { title: 'Biten', found: contracts.filter(({ durum }) => durum !== 'aktif') },
  ];
  return (
    <PageColumn gap={16}>
      <Note>
        {plans
          ? `Sözleşmeli müşterinin periyodik bakım işi, ziyarete 7 gün kala otomatik açılır; ${isletme ? 'ustayı ve saati' : 'saatini'} sen verirsin.`
          : 'Sözleşmeli müşterilerin periyodik bakımı. Sözleşmeyi planlama ekler ve değiştirir; dokununca özeti açılır.'}
      </Note>
      {contracts.length === 0 && (
        <EmptyState
          icon={IconRepeat}
          title="Henüz sözleşme yok"
          message={
            plans
              ? 'Düzenli bakım yaptığın müşteriyle başla; ziyaret günü gelince haber verilir.'
              : 'Planlama sözleşme ekleyince burada görünür.'
          }
        />
      )}
      {groups
        .filter(({ found }) => found.length > 0)
        .map(({ title, found }) => (
          <section key={title}>
            <SectionHeading title={title} />
            {found.map((one) => {
              const texts = contractRowTexts(one, now, visits.get(one.id)?.zaman);
              return (
                <NavigationCard
                  key={one.id}
                  icon={IconRepeat}
                  title={texts.title}
                  subtitle={joinNonBlankWithDot([
                    texts.detail,
                    unwritten?.has(one.id) ? 'bu yıl borç kaydı yok' : '',
                  ])}
                  onTap={() => open(one)}
                />
              );
            })}
          </section>
        ))}
    </PageColumn>
  );
}

/** For whoever can write the fee. Nothing while the phone may lack some of what was written. */
function useContractsWithoutFee(contracts: readonly ContractRecord[], now: Date) {
  const { repository } = useAppState();
  const { value: fees } = useWatch(
    () => (repository.isEmployee ? EMPTY : showContractFees(repository)),
    [repository],
  );
  return fees?.isComplete ? contractsWithoutFee(contracts, fees.records, now) : undefined;
}

/** A customer who isn't on this phone is as the contract remembers him. */
function customerOf(one: ContractRecord, customers: readonly CustomerRecord[]): CustomerRecord {
  const { musteriId, musteriAd, musteriTel, adres } = one;
  return (
    findCustomerById(customers, musteriId) ??
    customer.read(musteriId, { ad: musteriAd, tel: musteriTel, adres }, new Date())
  );
}
