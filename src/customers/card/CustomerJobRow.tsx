import { useBusiness } from '#/account/appState';
import { customerJobRowTexts } from '#/customers/card/customerJobRow';
import { ListRow } from '#/kit/views/ListRow';
import { RowAmount } from '#/kit/views/RowAmount';
import { StatusNote } from '#/kit/views/StatusNote';
import type { JobRecord } from '#/model/job';
import { unlessOwnName } from '#/model/user';

interface CustomerJobRowProps {
  job: JobRecord;
  now: Date;
  onTap: () => void;
}

export function CustomerJobRow({ job, now, onTap }: CustomerJobRowProps) {
  const { title, facts, amount, payment } = customerJobRowTexts(
    { ...job, yapan: unlessOwnName(job.yapan, useBusiness()) },
    now,
  );
  return (
    <li>
      <ListRow
        title={title}
        detail={facts}
        trailing={
          payment && (
            <RowAmount
              isCancelled={job.iptal !== null}
              detail={payment.text && <StatusNote tone={payment.tone}>{payment.text}</StatusNote>}
            >
              {amount}
            </RowAmount>
          )
        }
        onTap={onTap}
      />
    </li>
  );
}
