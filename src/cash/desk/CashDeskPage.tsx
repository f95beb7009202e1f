import { useAppState } from '#/account/appState';
import { useQuery } from '#/account/useQuery';
import { CashEntryDialog } from '#/cash/desk/CashEntryDialog';
import { CashInHandCard } from '#/cash/desk/CashInHandCard';
import { CashLedger } from '#/cash/desk/CashLedger';
import { cashEntrySavedMessage, typedCashMovement } from '#/cash/desk/cashEntryForm';
import { OfficeCashCard } from '#/cash/handover/OfficeCashCard';
import { recurringExpensesPage } from '#/cash/pages';
import { DueExpensesCard } from '#/cash/recurring/DueExpensesCard';
import { showCashBook, watchNewestCashEntry } from '#/data/cashQueries';
import { trackPendingWrite } from '#/data/pendingWrites';
import { newId } from '#/data/query';
import type { DataRepository } from '#/data/repository';
import { useLive } from '#/data/useLive';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { FloatingAction } from '#/kit/frames/FloatingAction';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { TopBar } from '#/kit/frames/TopBar';
import { useWhenChosenInMenu } from '#/kit/pages/chosenInMenu';
import { openDialog, pushScreen } from '#/kit/pages/pageStack';
import { monthPeriodOf } from '#/kit/text/periods';
import { useNow } from '#/kit/useNow';
import { useShownTime } from '#/kit/useShownTime';
import { LoadingView } from '#/kit/views/LoadingView';
import { NavigationCard } from '#/kit/views/NavigationCard';
import { PeriodSwitcher } from '#/kit/views/PeriodSwitcher';
import { ReadErrorView } from '#/kit/views/ReadErrorView';
import IconEventRepeat from '~icons/ic/baseline-event-repeat';
import IconAdd from '~icons/ic/round-add';
import styles from './CashDeskPage.module.css';

const expensesHint = (count: number) =>
  count > 0 ? `${count} tanım` : 'Kira, fatura gibi düzenli giderleri ekle; günü gelince sorulsun.';

/** "Gelir / gider" */
async function addIncomeOrExpense(repository: DataRepository, monthShown: Date): Promise<void> {
  const entry = await openDialog(CashEntryDialog, { monthShown });
  if (!entry) return;
  const now = new Date();
  const set = typedCashMovement(entry, now);
  trackPendingWrite([{ path: repository.path('kasa', newId()), set }], 'Kasa hareketi');
  showSnackMessage(cashEntrySavedMessage(entry, now));
}

/** The business's cash book: what lies in the desk, what waits for an answer, and a month's money day by day. */
export function CashDeskPage() {
  const { repository, recurringExpenses } = useAppState();
  const now = useNow();
  const [period, setPeriod] = useShownTime(monthPeriodOf);
  useWhenChosenInMenu('kasa', () => setPeriod(monthPeriodOf(new Date())));
  const { start, end } = period;
  const { value: book, error, retry } = useQuery(showCashBook, start, end);
  const { value: newest } = useQuery(watchNewestCashEntry);
  const definitions = useLive(recurringExpenses);

  if (error)
    return (
      <>
        <TopBar title="Kasa" />
        <ReadErrorView title="Kasa açılamadı" onRetry={retry} />
      </>
    );
  return (
    <>
      <TopBar title="Kasa" />
      <FloatingAction
        icon={IconAdd}
        label="Gelir / gider"
        onPressed={() => addIncomeOrExpense(repository, start)}
      />
      <PageWidthBox>
        <div className={styles.body}>
          <OfficeCashCard />
          <CashInHandCard now={now} />
          <DueExpensesCard now={now} />
          <NavigationCard
            icon={IconEventRepeat}
            title="Her ay ödenenler"
            subtitle={definitions ? expensesHint(definitions.length) : ''}
            onTap={() => pushScreen(recurringExpensesPage)}
          />
          <PeriodSwitcher period={period} onChange={setPeriod} newest={newest?.tarih} />
          {book ? <CashLedger book={book} now={now} /> : <LoadingView />}
        </div>
      </PageWidthBox>
    </>
  );
}
