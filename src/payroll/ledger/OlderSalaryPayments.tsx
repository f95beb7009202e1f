/*
 * Lists a member's salary payments from the older records in a section that folds out. They are
 * for reading only and take no part in the balance.
 */
import { useQuery } from '#/account/useQuery';
import { watchSalaryPayments } from '#/data/payrollQueries';
import { formatDateLong } from '#/kit/text/dates';
import { formatLira } from '#/kit/text/money';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { FoldOut } from '#/kit/views/FoldOut';
import { cancellationLine } from '#/model/cancellation';
import { periodLabelOfKey } from '#/payroll/actions/staffEntryTexts';
import styles from './OlderSalaryPayments.module.css';

/** Salaries paid before there were accounts. */
export function OlderSalaryPayments({ uid }: { uid: string }) {
  // While nothing has been read the list counts as empty, so the section is absent during loading
  // and appears once there are payments.
  const { value: payments = [] } = useQuery(watchSalaryPayments, uid);
  if (payments.length === 0) return null;
  // Cancelled payments stay in the list, marked by their style and followed by the cancellation
  // text. Blank parts such as a missing note are dropped by the joining.
  return (
    <FoldOut
      className={styles.section}
      title={
        <span>
          Önceki kayıtlar
          <small>4 Aralık 2026 öncesi Maaşlar ekranından girilen ödemeler; bakiyeye girmez.</small>
        </span>
      }
    >
      <ul>
        {payments.map(({ id, tutar, yontem, tarih, donem, not, iptal }) => (
          <li key={id}>
            <span className={iptal ? styles.cancelled : undefined}>
              {formatLira(tutar)} · {yontem}
            </span>
            <small>
              {joinNonBlankWithDot([
                formatDateLong(tarih),
                periodLabelOfKey(donem),
                not,
                iptal ? cancellationLine(iptal) : '',
              ])}
            </small>
          </li>
        ))}
      </ul>
    </FoldOut>
  );
}
