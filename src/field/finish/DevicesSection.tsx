/*
 * Lists the devices put in on this job and lets the technician add or remove one. The list belongs
 * to the form of JobFinishScreen: this section only passes on the device that
 * `addCustomerDeviceFromJob` gives, or the one whose button was pressed.
 */
import Button from '@mui/material/Button';
import { addCustomerDeviceFromJob } from '#/field/finish/addCustomerDeviceFromJob';
import {
  type InstalledDevice,
  installedDeviceDetail,
  installedDeviceTitle,
} from '#/field/finish/installedDevice';
import { SectionHeading } from '#/kit/frames/SectionHeading';
import { Note } from '#/kit/views/Note';
import IconAdd from '~icons/ic/round-add';
import styles from './sections.module.css';

interface DevicesSectionProps {
  devices: readonly InstalledDevice[];
  onAdd: (device: InstalledDevice) => void;
  /**
   * Gets the very object from `devices`. JobFinishScreen removes by identity, so a copy with the
   * same id would take nothing out.
   */
  onRemove: (device: InstalledDevice) => void;
}

export function DevicesSection({ devices, onAdd, onRemove }: DevicesSectionProps) {
  // Without a device in the answer the form stays as it was.
  async function add() {
    const device = await addCustomerDeviceFromJob();
    if (device) onAdd(device);
  }
  return (
    <section className={styles.section}>
      <SectionHeading
        title="Takılan cihaz"
        trailing={
          <Button startIcon={<IconAdd />} onClick={add}>
            Ekle
          </Button>
        }
      />
      {devices.length === 0 && (
        <Note>Yeni cihaz taktıysan ekle; seri no ve garantisiyle müşterinin kartına girer.</Note>
      )}
      {devices.map((device) => (
        <div key={device.id} className={styles.row}>
          <span className={styles.texts}>
            <b>{installedDeviceTitle(device)}</b>
            <span>{installedDeviceDetail(device)}</span>
          </span>
          <Button aria-label={`${installedDeviceTitle(device)}: kaldır`} onClick={() => onRemove(device)}>
            Kaldır
          </Button>
        </div>
      ))}
    </section>
  );
}
