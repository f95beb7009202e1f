import { useState } from 'react';
import { EMPTY } from 'rxjs';
import { useAppState } from '#/account/appState';
import { useDevicesOfCustomer } from '#/account/useDevicesOfCustomer';
import { useTrades } from '#/account/useTrades';
import type { MaintenanceContractEditorProps } from '#/contracts/pages';
import {
  type ContractForm,
  contractEdits,
  contractEndedText,
  contractFormOf,
  contractProblem,
  movableVisit,
  nameMissing,
  newContract,
  visitAfterOpenOne,
} from '#/contracts/upkeep/contractForm';
import { asItStands } from '#/data/asItStands';
import { contractAsOfNow, watchContract } from '#/data/contractQueries';
import { trackPendingWrite } from '#/data/pendingWrites';
import { newId } from '#/data/query';
import { useLive } from '#/data/useLive';
import { useOnceRead } from '#/data/useOnceRead';
import { useWatch } from '#/data/useWatch';
import { useEdits } from '#/kit/controls/useEdits';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { usePage } from '#/kit/pages/usePage';
import type { ContractRecord } from '#/model/contract';
import { latestContractVisits } from '#/model/contractVisits';
import { customerDisplayName, findCustomerById } from '#/model/customer';
import { devicesMaintained } from '#/model/serviceCategories/contractDevices';

/** What the editor shows and saves, while server and colleagues go on with the contract. */
export function useContractEditor({
  customer: opened,
  contract: openedContract,
}: MaintenanceContractEditorProps) {
  const { repository, customers, openAppointments } = useAppState();
  const page = usePage();
  const customer = findCustomerById(useLive(customers) ?? [], opened.id) ?? opened;
  const id = openedContract?.id;
  const live = useWatch(() => (id ? watchContract(repository, id) : EMPTY), [repository, id]).value;
  const stored = live ?? openedContract;
  const openVisit = latestContractVisits(useLive(openAppointments) ?? []).get(id ?? '');
  const visit = movableVisit(openVisit, stored);

  const [openedAt] = useState(() => new Date());
  const { values, isDirty, edit } = useEdits(contractFormOf(stored, openedAt, visit));
  const { devices, devicesAreKnown } = useDevicesOfCustomer(customer.id);
  const [devicesAreChosen, setDevicesAreChosen] = useState(openedContract !== undefined);
  const trades = useTrades();
  const named = { ad: values.ad, musteriAd: customerDisplayName(customer) };
  const form = devicesAreChosen
    ? values
    : { ...values, cihazIdler: devicesMaintained(named, devices, trades) };
  const [problem, setProblem] = useState<string>();

  async function save(durum: 'aktif' | 'iptal') {
    const found = durum === 'aktif' ? contractProblem(form, new Date()) : !form.ad.trim() && nameMissing;
    if (found) return setProblem(found);
    if (!stored) {
      const set = newContract(form, customer);
      const refusal = 'müşteri bu arada silinmiş ya da yetkin yok';
      trackPendingWrite([{ path: repository.path('sozlesmeler', newId()), set }], 'Sözleşme', refusal);
    } else {
      const isThere = await asItStands(contractAsOfNow(repository, stored.id), hasEnded);
      if (!isThere || !page.isOpen()) return;
      const update = contractEdits(form, { customer, stored, openVisit, durum });
      if (Object.keys(update).length > 0) {
        trackPendingWrite([{ path: repository.path('sozlesmeler', stored.id), update }], 'Sözleşme');
      }
    }
    page.close();
    showSnackMessage(durum === 'aktif' ? 'Sözleşme kaydedildi.' : contractEndedText(openVisit));
  }

  /** Saving brings an ended contract back to life: only for whoever knew that it had ended. */
  const hasEnded = ({ durum }: ContractRecord) =>
    durum !== 'aktif' && openedContract?.durum === 'aktif' ? 'Bu sözleşme bu arada sona erdi.' : null;

  // The devices that its name speaks of are filled in by themselves.
  const saveOnceRead = useOnceRead(save, devicesAreKnown);

  return {
    customer,
    devices,
    stored,
    openVisit,
    isMovable: visit !== undefined,
    nextVisit: openVisit && stored && visitAfterOpenOne(form, openVisit, stored),
    form,
    isDirty,
    edit(changes: Partial<ContractForm>) {
      edit(changes);
      if (changes.cihazIdler) setDevicesAreChosen(true);
      setProblem(undefined);
    },
    problem,
    async save(durum: 'aktif' | 'iptal') {
      const saveLatest = await saveOnceRead();
      // He may have given it up meanwhile.
      if (page.isOpen()) await saveLatest(durum);
    },
  };
}
