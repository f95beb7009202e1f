import TextField from '@mui/material/TextField';
import { useState } from 'react';
import { useAppState } from '#/account/appState';
import { PaymentDayPicker } from '#/cash/payment/PaymentDayPicker';
import { asItStands } from '#/data/asItStands';
import { customerAsOfNow } from '#/data/customerQueries';
import { jobAsOfNow } from '#/data/jobQueries';
import { newId } from '#/data/query';
import { useJobAsOfNow } from '#/jobs/actions/useJobAsOfNow';
import { debtFromForm, debtProblem, formOfDebt } from '#/jobs/debt/customerDebt';
import { jobDocumentExists } from '#/jobs/debt/jobDocumentExists';
import type { DebtEntryProps } from '#/jobs/pages';
import { finishJobWithPayment } from '#/jobs/record/finishJobWithPayment';
import { ActionButton } from '#/kit/controls/ActionButton';
import { MoneyField } from '#/kit/controls/MoneyField';
import { useEdits } from '#/kit/controls/useEdits';
import { pickDate } from '#/kit/dialogs/pickDate';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { PageColumn } from '#/kit/frames/PageColumn';
import { PageSubject } from '#/kit/frames/PageSubject';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { TopBar } from '#/kit/frames/TopBar';
import { UnsavedChangesGuard } from '#/kit/pages/UnsavedChangesGuard';
import { usePage } from '#/kit/pages/usePage';
import { addDays, atTime, momentAt } from '#/kit/text/calendar';
import { formatDateLong } from '#/kit/text/dates';
import { enteredAmount, formatLira } from '#/kit/text/money';
import { Problem } from '#/kit/views/Problem';
import { customerDisplayName } from '#/model/customer';
import { jobIsCancelled, openingBalance } from '#/model/job';
import IconCalendar from '~icons/ic/outline-calendar-today';
import IconEdit from '~icons/ic/outline-edit';
import styles from './CustomerDebtEditorPage.module.css';

/** "Borç yaz": money owed for no job, such as goods given along or an old balance. */
export function CustomerDebtEditorPage({ customer, debt: opened, prepared }: DebtEntryProps) {
  const session = useAppState();
  const { repository } = session;
  const isTeam = repository.isBusinessAccount;
  const page = usePage();
  const debt = useJobAsOfNow(opened);
  const [openedAt] = useState(() => new Date());
  const { values: form, isDirty, edit } = useEdits(formOfDebt({ debt, prepared }, openedAt));
  const [problem, setProblem] = useState<string | null>(null);

  async function pickDebtDate() {
    const day = await pickDate({
      first: momentAt(2015, 1, 1),
      last: addDays(new Date(), 1),
      initial: form.date,
    });
    if (day) edit({ date: atTime(day, 12) });
  }

  async function saveCustomerDebt() {
    const latest = debt && (await asItStands(jobAsOfNow(repository, debt.id), jobIsCancelled));
    if (debt && !latest) return;
    const found = debtProblem(form, latest);
    setProblem(found);
    if (found || (!latest && !(await mayStillBeOwed())) || !page.isOpen()) return;

    const id = latest?.id ?? prepared?.id ?? newId();
    finishJobWithPayment(repository, {
      job: debtFromForm(form, latest, { id, customerId: customer.id, now: new Date() }),
      before: latest,
      customerName: customerDisplayName(customer),
    });
    page.close();
    showSnackMessage(
      latest ? 'Borç güncellendi.' : `${formatLira(enteredAmount(form.amountText))} borç yazıldı.`,
    );
  }

  /** By a customer who is still there, and once for each period of a contract. */
  async function mayStillBeOwed(): Promise<boolean> {
    if (!(await asItStands(customerAsOfNow(repository, customer.id)))) return false;
    if (!prepared || !(await jobDocumentExists(session, prepared.id))) return true;
    page.close();
    showSnackMessage('Bu borç zaten yazılmış.');
    return false;
  }

  return (
    <UnsavedChangesGuard isDirty={() => isDirty}>
      <TopBar title={debt ? 'Borcu düzenle' : 'Borç yaz'} />
      <PageWidthBox>
        <PageColumn gap={16}>
          <PageSubject>{customerDisplayName(customer)}</PageSubject>
          <p className={styles.note}>
            İşe bağlı olmayan borç (veresiye). Stoktan düşmez: stoktaki ürün{' '}
            {isTeam ? '"Satış yap"la verilir.' : '"İş ekle"ye yazılır.'} Ödemesi işlerdeki gibi alınır. Eski
            hesaptan kalan borcun açıklamasına "{openingBalance}" yaz; ciroya girmez.
          </p>
          <MoneyField
            label="Tutar"
            autoFocus={!debt}
            value={form.amountText}
            onChange={(amountText) => {
              edit({ amountText });
              setProblem(null);
            }}
          />
          <TextField
            label="Açıklama"
            placeholder="ör. KDV, kombi montajı"
            multiline
            value={form.description}
            onChange={({ target }) => edit({ description: target.value })}
            slotProps={{ htmlInput: { autoCapitalize: 'sentences' } }}
          />
          <button type="button" className={styles.date} onClick={pickDebtDate}>
            <IconCalendar aria-hidden />
            <span>Tarih: {formatDateLong(form.date)}</span>
            <IconEdit aria-hidden />
          </button>
          <PaymentDayPicker value={form.paymentDay} onChanged={(paymentDay) => edit({ paymentDay })} />
          <Problem>{problem}</Problem>
          <ActionButton variant="contained" size="large" onClick={saveCustomerDebt}>
            Kaydet
          </ActionButton>
        </PageColumn>
      </PageWidthBox>
    </UnsavedChangesGuard>
  );
}
