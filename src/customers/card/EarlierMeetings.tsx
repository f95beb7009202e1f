import { useMemo } from 'react';
import { useAppState, useBusiness, useCurrentUser } from '#/account/appState';
import { openAppointment } from '#/customers/appointments/openAppointment';
import { earlierMeetings } from '#/customers/card/customerVisits';
import { FirstThree } from '#/customers/card/FirstThree';
import { showMeetingsOfCustomer } from '#/data/customerBooks';
import { useWatch } from '#/data/useWatch';
import { formatDateLong } from '#/kit/text/dates';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { ListRow } from '#/kit/views/ListRow';
import { StatusNote } from '#/kit/views/StatusNote';
import { appointmentWork } from '#/model/appointment';
import { appointmentMark } from '#/model/appointmentMarks';
import { unlessOwnName } from '#/model/user';

/** Who was with him, and what they spoke of. */
export function EarlierMeetings({ customerId, now }: { customerId: string; now: Date }) {
  const { repository } = useAppState();
  const business = useBusiness();
  const person = useCurrentUser();
  const { value } = useWatch(() => showMeetingsOfCustomer(repository, customerId), [repository, customerId]);
  const meetings = useMemo(() => earlierMeetings(value?.records ?? [], now), [value, now]);
  if (meetings.length === 0) return null;
  return (
    <FirstThree title="Önceki görüşmeler" items={meetings}>
      {(one) => {
        const { tone, text } = appointmentMark(one, { today: now, business });
        return (
          <li key={one.id}>
            <ListRow
              isShort
              title={formatDateLong(one.zaman)}
              detail={joinNonBlankWithDot([
                unlessOwnName(one.atananAd, business),
                one.kesifNotu.trim() || appointmentWork(one),
              ])}
              trailing={<StatusNote tone={tone}>{text}</StatusNote>}
              onTap={() => openAppointment(one, person, business)}
            />
          </li>
        );
      }}
    </FirstThree>
  );
}
