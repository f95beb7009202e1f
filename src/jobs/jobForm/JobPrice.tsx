import { useRights } from '#/account/appState';
import { PaymentDayPicker } from '#/cash/payment/PaymentDayPicker';
import { PaymentMethodPicker } from '#/cash/payment/PaymentMethodPicker';
import { PaymentNotice } from '#/cash/payment/PaymentNotice';
import { type PaymentForm, paymentChoices } from '#/cash/payment/paymentOutcome';
import type { JobEditor } from '#/jobs/jobForm/useJobEditor';
import { MoneyField } from '#/kit/controls/MoneyField';
import { SingleChoice } from '#/kit/controls/SingleChoice';
import { SectionHeading } from '#/kit/frames/SectionHeading';
import { enteredAmount, formatLira, roundingHint } from '#/kit/text/money';
import { Note } from '#/kit/views/Note';
import { type JobRecord, jobBalanceDue, jobMaterialsTotal, jobTotal } from '#/model/job';
import styles from './JobForm.module.css';

const customersAmount =
  'Müşteriye yansıyan tutar. Ustanın hak edişi bu değil; hak ediş "Hak ediş" ekranında ayrı yazılır.';

/** What the customer owes, and what he pays of it at once. */
export function JobPrice({ editor }: { editor: JobEditor }) {
  const { form, change, isTeam, isSelfDone, isNew, total, opened, paidOnSale } = editor;
  const materials = jobMaterialsTotal(form);
  // "Bakım zaten yapıldı" brings the work along: its price may stand in the books since yesterday.
  const hint = opened.workKinds
    ? 'Tutarı önceden yazdıysan boş bırak.'
    : isTeam && !isSelfDone && customersAmount;
  return (
    <>
      <MoneyField
        label={isTeam ? 'İşçilik (müşteriden alınacak)' : 'İşçilik'}
        value={form.iscilik}
        onChange={(iscilik) => change({ iscilik })}
        helperText={!roundingHint(form.iscilik) && hint}
      />
      <div className={styles.total}>
        <span>Toplam</span>
        {materials > 0 && (
          <small>
            malzeme {formatLira(materials)} + işçilik {formatLira(enteredAmount(form.iscilik))}
          </small>
        )}
        <b>{formatLira(total)}</b>
      </div>
      {isNew && total > 0 && !paidOnSale && <PaymentNow editor={editor} />}
      {isNew && paidOnSale && <Note>Bu iş satıştan geldi; ödemesi satışta alınır.</Note>}
      {opened.job && jobTotal(opened.job) > 0 && <PaidBefore job={opened.job} editor={editor} />}
    </>
  );
}

function PaymentNow({ editor: { form, change, problem, notice } }: { editor: JobEditor }) {
  const { payment, odemeGunu } = form;
  const pay = (changes: Partial<PaymentForm>) => change({ payment: { ...payment, ...changes } });
  return (
    <section className={styles.section}>
      <SectionHeading title="Ödeme" />
      <PaymentNotice>{notice}</PaymentNotice>
      <SingleChoice
        label="Ödeme"
        options={paymentChoices}
        value={payment.choice}
        onChosen={(choice) => pay({ choice })}
      />
      {payment.choice === 'Bir kısmı alındı' && (
        <MoneyField
          label="Alınan tutar"
          value={payment.amountText}
          onChange={(amountText) => pay({ amountText })}
          error={problem?.amountError !== undefined}
          helperText={problem?.amountError}
        />
      )}
      {payment.choice !== 'Sonra alınacak' && (
        <PaymentMethodPicker
          method={payment.method}
          wholesaler={payment.wholesaler}
          onChanged={(method, wholesaler) => pay({ method, wholesaler })}
        />
      )}
      {payment.choice !== 'Tamamı alındı' && (
        <PaymentDayPicker value={odemeGunu} onChanged={(day) => change({ odemeGunu: day })} />
      )}
    </section>
  );
}

function PaidBefore({ job, editor: { form, change, isTeam } }: { job: JobRecord; editor: JobEditor }) {
  const { usesCashDesk } = useRights();
  return (
    <section className={styles.section}>
      <Note>
        Alınan {formatLira(job.odenen)}. Yeni ödeme için iş ayrıntısındaki "Ödeme al"ı kullan.
        {!usesCashDesk && ` Yanlış ödemeyi ${isTeam ? 'muhasebe ya da patron' : 'patron'} iptal eder.`}
      </Note>
      {jobBalanceDue(job) > 0 && (
        <PaymentDayPicker value={form.odemeGunu} onChanged={(odemeGunu) => change({ odemeGunu })} />
      )}
    </section>
  );
}
