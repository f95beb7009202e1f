import { useBusiness } from '#/account/appState';
import { customerJobRowTexts } from '#/customers/card/customerJobRow';
import { ListRow } from '#/kit/views/ListRow';
import { RowAmount } from '#/kit/views/RowAmount';
import { StatusNote } from '#/kit/views/StatusNote';
import type { DoneWork } from '#/model/jobOfVisit';
import { unlessOwnName } from '#/model/user';

interface CustomerJobRowProps {
  job: DoneWork;
  now: Date;
  onTap: () => void;
}

export function CustomerJobRow({ job, now, onTap }: CustomerJobRowProps) {
  const { title, facts, amount, notes } = customerJobRowTexts(
    { ...job, yapan: unlessOwnName(job.yapan, useBusiness()) },
    now,
  );
  return (
    <li>
      <ListRow
        title={title}
        detail={facts}
        trailing={
          notes.length > 0 && (
            <RowAmount
              isCancelled={job.iptal !== null}
              detail={notes.map(({ text, tone }) => (
                <StatusNote key={text} tone={tone}>
                  {text}
                </StatusNote>
              ))}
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
