import Button from '@mui/material/Button';
import { useMemo } from 'react';
import { EMPTY } from 'rxjs';
import { useAppState } from '#/account/appState';
import { RecordRowCard } from '#/customers/card/RecordRowCard';
import { deviceFactsLine, deviceMaintenanceStatus } from '#/customers/device/deviceTexts';
import { deviceEditorPage } from '#/customers/pages';
import { showDevicesOfCustomer } from '#/data/customerBooks';
import { useLive } from '#/data/useLive';
import { useWatch } from '#/data/useWatch';
import { SectionHeading } from '#/kit/frames/SectionHeading';
import { pushScreen } from '#/kit/pages/pageStack';
import { IconNoticeRow } from '#/kit/views/IconNoticeRow';
import { LoadingView } from '#/kit/views/LoadingView';
import { StatusNote } from '#/kit/views/StatusNote';
import { customerDevices, deviceLine } from '#/model/device';
import IconDevices from '~icons/ic/outline-devices-other';
import IconAdd from '~icons/ic/round-add';

export function DevicesSection({ customerId, now }: { customerId: string; now: Date }) {
  const session = useAppState();
  const all = useLive(session.devices);
  const isHere = all !== undefined;
  const { value: own } = useWatch(
    () => (isHere ? EMPTY : showDevicesOfCustomer(session.repository, customerId)),
    [session, customerId, isHere],
  );
  const known = all ?? own?.records;
  const devices = useMemo(() => customerDevices(known ?? [], customerId), [known, customerId]);
  return (
    <section>
      <SectionHeading
        title="Cihazlar"
        trailing={
          <Button startIcon={<IconAdd />} onClick={() => pushScreen(deviceEditorPage, { customerId })}>
            Cihaz
          </Button>
        }
      />
      {devices.length === 0 &&
        (isHere || own?.isComplete ? (
          <IconNoticeRow
            icon={IconDevices}
            message="Cihaz eklenmemiş. Cihaz ekleyince bakım zamanı takip edilir."
          />
        ) : (
          <LoadingView />
        ))}
      {devices.map((device) => {
        const { text, tone } = deviceMaintenanceStatus(device, now);
        return (
          <RecordRowCard
            key={device.id}
            title={deviceLine(device)}
            subtitle={deviceFactsLine(device)}
            trailing={<StatusNote tone={tone}>{text}</StatusNote>}
            onTap={() => pushScreen(deviceEditorPage, { customerId, device })}
          />
        );
      })}
    </section>
  );
}
