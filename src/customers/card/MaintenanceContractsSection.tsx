import Button from '@mui/material/Button';
import { useAppState, useRights } from '#/account/appState';
import { useQuery } from '#/account/useQuery';
import { maintenanceContractEditorPage } from '#/contracts/pages';
import { contractFactsLine, contractVisitStatus } from '#/customers/card/contractTexts';
import { RecordRowCard } from '#/customers/card/RecordRowCard';
import { showContractPlanSheet } from '#/customers/card/showContractPlanSheet';
import { watchContractsOfCustomer } from '#/data/contractQueries';
import { useLive } from '#/data/useLive';
import { SectionHeading } from '#/kit/frames/SectionHeading';
import { pushScreen } from '#/kit/pages/pageStack';
import { StatusNote } from '#/kit/views/StatusNote';
import { nextContractVisit } from '#/model/contract';
import { openContractVisits } from '#/model/contractVisits';
import type { CustomerRecord } from '#/model/customer';
import IconAdd from '~icons/ic/round-add';

/** The customer's running contracts, and when somebody has to go there. */
export function MaintenanceContractsSection({ customer, now }: { customer: CustomerRecord; now: Date }) {
  const { openAppointments } = useAppState();
  const { isOffice: plans } = useRights();
  const appointments = useLive(openAppointments);
  const { value: contracts } = useQuery(watchContractsOfCustomer, customer.id);
  const active = contracts?.filter(({ durum }) => durum === 'aktif');
  if (!active || (active.length === 0 && !plans)) return null;

  const opened = openContractVisits(appointments ?? []);
  return (
    <section>
      <SectionHeading
        title={active.length > 0 ? 'Bakım sözleşmeleri' : 'Bakım sözleşmesi'}
        trailing={
          plans && (
            <Button
              startIcon={<IconAdd />}
              onClick={() => pushScreen(maintenanceContractEditorPage, { customer })}
            >
              Sözleşme ekle
            </Button>
          )
        }
      />
      {active.map((contract) => {
        const visit = opened.get(contract.id)?.zaman;
        const { text, tone } = contractVisitStatus(visit ?? nextContractVisit(contract), now);
        return (
          <RecordRowCard
            key={contract.id}
            title={contract.ad}
            subtitle={contractFactsLine(contract, visit)}
            trailing={<StatusNote tone={tone}>{text}</StatusNote>}
            onTap={() =>
              plans
                ? pushScreen(maintenanceContractEditorPage, { customer, contract })
                : showContractPlanSheet(contract)
            }
          />
        );
      })}
    </section>
  );
}
