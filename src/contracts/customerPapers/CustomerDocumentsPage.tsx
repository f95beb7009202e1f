import Button from '@mui/material/Button';
import type { ReactNode } from 'react';
import { useAppState, useBusiness, useCurrentUser, useRights } from '#/account/appState';
import {
  deliveryTexts,
  hasSalesContract,
  hasServiceForm,
  maintenanceContractTexts,
  type PaperTexts,
  quoteTexts,
  salesContractTexts,
  serviceFormTexts,
} from '#/contracts/customerPapers/paperTexts';
import { useCustomerPapers } from '#/contracts/customerPapers/useCustomerPapers';
import { openMonthlyServiceReport } from '#/contracts/monthlyReport/openMonthlyServiceReport';
import { maintenanceContractEditorPage } from '#/contracts/pages';
import { showContractPlanSheet } from '#/customers/card/showContractPlanSheet';
import { openAppointmentServiceForm } from '#/field/formpdf/openAppointmentServiceForm';
import { deliverySlipPage, jobPage } from '#/field/pages';
import { pageWidths } from '#/kit/frames/PageScaffold';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { SectionHeading } from '#/kit/frames/SectionHeading';
import { TopBar } from '#/kit/frames/TopBar';
import { pushScreen } from '#/kit/pages/pageStack';
import { EmptyState } from '#/kit/views/EmptyState';
import type { Icon } from '#/kit/views/icon';
import { LoadingView } from '#/kit/views/LoadingView';
import { NavigationCard } from '#/kit/views/NavigationCard';
import { type CustomerRecord, customerDisplayName } from '#/model/customer';
import { serviceJobsOf } from '#/model/job';
import { type DoneWork, workHistory } from '#/model/jobOfVisit';
import type { QuoteRecord } from '#/model/quote';
import { openOffPremisesContractPreview } from '#/quotes/offPremises/openOffPremisesContractPreview';
import { quotePage } from '#/quotes/pages';
import { openQuoteContract } from '#/quotes/salesContract/openQuoteContract';
import IconRepeat from '~icons/ic/baseline-event-repeat';
import IconForm from '~icons/ic/outline-description';
import IconDraw from '~icons/ic/outline-draw';
import IconFolder from '~icons/ic/outline-folder';
import IconWorkshop from '~icons/ic/outline-home-repair-service';
import IconQuote from '~icons/ic/outline-request-quote';
import IconSummary from '~icons/ic/outline-summarize';
import styles from './CustomerDocumentsPage.module.css';

/** Every paper of one customer in one place: to look up, and to send once more. */
export function CustomerDocumentsPage({ customer }: { customer: CustomerRecord }) {
  const session = useAppState();
  const business = useBusiness();
  const person = useCurrentUser();
  const { isOffice: plans } = useRights();
  const papers = useCustomerPapers(customer.id);
  const { jobs, visits, quotes, intakes, contracts, isWaiting, isIncomplete } = papers;
  const work = workHistory(jobs, visits);
  const forms = work.filter(hasServiceForm);
  const hasServiceJobs = serviceJobsOf(work).length > 0;
  const isEmpty = !hasServiceJobs && forms.length + quotes.length + intakes.length + contracts.length === 0;

  const openForm = ({ id, visit }: DoneWork) =>
    visit ? openAppointmentServiceForm(session.repository, visit) : pushScreen(jobPage, { jobId: id });
  const openContract = (quote: QuoteRecord) =>
    quote.sozlesme
      ? openQuoteContract(session, quote)
      : openOffPremisesContractPreview({ quote, business, person, customer });

  return (
    <>
      <TopBar title={`Belgeler · ${customerDisplayName(customer)}`} />
      <PageWidthBox maxWidth={pageWidths.liste}>
        <div className={styles.body}>
          <p className={styles.note}>
            Müşterinin servis formları, teklifleri, sözleşmeleri ve teslim belgeleri. Dokununca açılır;
            WhatsApp'la yeniden gönderebilirsin.
          </p>
          {hasServiceJobs && (
            <Button
              startIcon={<IconSummary />}
              disabled={isWaiting}
              onClick={() => openMonthlyServiceReport(session, customer, work)}
            >
              Aylık servis raporu
            </Button>
          )}
          <Papers
            title={`Servis formları (${forms.length})`}
            icon={IconForm}
            records={forms}
            textsOf={serviceFormTexts}
            onTap={openForm}
          />
          <Papers
            title={`Teklifler (${quotes.length})`}
            icon={IconQuote}
            records={quotes}
            textsOf={quoteTexts}
            onTap={(quote) => pushScreen(quotePage, { quoteId: quote.id })}
          />
          <Papers
            title="Satış sözleşmeleri"
            icon={IconDraw}
            records={quotes.filter(hasSalesContract)}
            textsOf={salesContractTexts}
            onTap={openContract}
          />
          <Papers
            title={`Atölye teslim belgeleri (${intakes.length})`}
            icon={IconWorkshop}
            records={intakes}
            textsOf={(intake) => deliveryTexts(intake, business.isletme)}
            onTap={(intake) => pushScreen(deliverySlipPage, { intake })}
          />
          <Papers
            title="Bakım sözleşmeleri"
            icon={IconRepeat}
            records={contracts}
            textsOf={maintenanceContractTexts}
            onTap={(contract) =>
              plans
                ? pushScreen(maintenanceContractEditorPage, { customer, contract })
                : showContractPlanSheet(contract)
            }
          />
          <Ending isWaiting={isWaiting} isEmpty={isEmpty} isIncomplete={isIncomplete} />
        </div>
      </PageWidthBox>
    </>
  );
}

interface PapersProps<T> {
  title: string;
  icon: Icon;
  records: readonly T[];
  textsOf: (record: T) => PaperTexts;
  onTap: (record: T) => unknown;
}

function Papers<T extends { id: string }>({ title, icon, records, textsOf, onTap }: PapersProps<T>) {
  if (records.length === 0) return null;
  return (
    <section>
      <SectionHeading title={title} />
      {records.map((record) => (
        <NavigationCard key={record.id} icon={icon} {...textsOf(record)} onTap={() => onTap(record)} />
      ))}
    </section>
  );
}

interface EndingProps {
  isWaiting: boolean;
  isEmpty: boolean;
  isIncomplete: boolean;
}

function Ending({ isWaiting, isEmpty, isIncomplete }: EndingProps): ReactNode {
  if (isWaiting) return <LoadingView />;
  if (isEmpty) {
    return (
      <EmptyState
        icon={IconFolder}
        message={
          isIncomplete
            ? 'Belgeler yüklenemedi. İnternet bağlantını kontrol edip yeniden aç.'
            : 'Bu müşterinin henüz belgesi yok. Servis formu, teklif ve sözleşmeler oluştukça burada toplanır.'
        }
      />
    );
  }
  if (!isIncomplete) return null;
  return <p className={styles.failure}>Bazı belgeler yüklenemedi; internet bağlantını kontrol et.</p>;
}
