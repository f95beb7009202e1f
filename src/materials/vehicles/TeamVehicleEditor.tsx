/*
 * Edits a shared vehicle's name, plate and members, creates a new one, or removes an existing one.
 * The form keeps its own copy of the fields, while live queries supply the other vehicles, the
 * stock inside and the requests on their way. Saving and removing check that live data, ask for
 * confirmation where needed, then hand the write to trackPendingWrite and close the page without
 * waiting for it. Removal decides whether the remove button, an explanation or nothing is shown.
 */
import Button from '@mui/material/Button';
import TextField from '@mui/material/TextField';
import { useState } from 'react';
import { EMPTY } from 'rxjs';
import { useAppState, useBusiness } from '#/account/appState';
import { useQuery } from '#/account/useQuery';
import { watchStockCustody, watchTeamVehicles, watchVehicleRequests } from '#/data/materialQueries';
import { trackPendingWrite } from '#/data/pendingWrites';
import { newId } from '#/data/query';
import { useWatch } from '#/data/useWatch';
import { OptionRow } from '#/kit/controls/OptionRow';
import { confirmAction } from '#/kit/dialogs/confirmAction';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { PageColumn } from '#/kit/frames/PageColumn';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { SectionHeading } from '#/kit/frames/SectionHeading';
import { TopBar } from '#/kit/frames/TopBar';
import { UnsavedChangesGuard } from '#/kit/pages/UnsavedChangesGuard';
import { usePage } from '#/kit/pages/usePage';
import { BottomActionBar } from '#/kit/views/BottomActionBar';
import { IconNoticeRow } from '#/kit/views/IconNoticeRow';
import { Problem } from '#/kit/views/Problem';
import { normalisedPlate, vehicleProblem } from '#/materials/vehicles/vehicleForm';
import { awaitsMaterial } from '#/model/restock';
import { teamTechnicians } from '#/model/rights';
import type { StockCustodyRecord } from '#/model/stockCustody';
import {
  holdsMaterial,
  isVehicleRemovable,
  type TeamVehicle,
  teamVehicleWrites,
  vehicleDepotId,
  vehicleOfMember,
} from '#/model/teamVehicle';
import IconEngineering from '~icons/ic/outline-engineering';
import styles from './TeamVehicleEditor.module.css';

export interface TeamVehicleEditorProps {
  /** Without one, a new vehicle is entered. */
  vehicle?: TeamVehicle;
  /** What lay in it when the editor was opened. */
  custody?: StockCustodyRecord | null;
}

/** A vehicle that several technicians share, and who they are. */
export function TeamVehicleEditor({ vehicle, custody: opened = null }: TeamVehicleEditorProps) {
  const { repository } = useAppState();
  const business = useBusiness();
  const { close, isOpen } = usePage();
  const { value: vehicles } = useQuery(watchTeamVehicles);
  // A new vehicle has no requests to watch: EMPTY completes without a value, so requests stays
  // undefined.
  const { value: requests } = useWatch(
    () => (vehicle ? watchVehicleRequests(repository, vehicle.id) : EMPTY),
    [repository, vehicle?.id],
  );
  // The default fills in for undefined alone, until the watch delivers. A null from the watch is
  // kept and replaces what lay in the vehicle at opening.
  const { value: custody = opened } = useWatch(
    () => (vehicle ? watchStockCustody(repository, vehicleDepotId(vehicle.id)) : EMPTY),
    [repository, vehicle?.id],
  );
  // Has three outcomes: undefined while the requests are still loading, then true or false.
  // Removal relies on telling undefined from false.
  const isAwaiting = vehicle && requests && awaitsMaterial(requests, vehicleDepotId(vehicle.id));
  const [ad, setName] = useState(vehicle?.ad ?? '');
  const [plaka, setPlate] = useState(vehicle?.plaka ?? '');
  // Keeps the ticks as a set of uids. It may hold a member who is not among the technicians listed
  // below, which is why the saved list is derived separately.
  const [selected, setSelected] = useState<ReadonlySet<string>>(() => new Set(vehicle?.uyeler));
  const [problem, setProblem] = useState<string>();

  // Who has left gets into no vehicle, but can be taken out of his.
  const technicians = teamTechnicians(business).filter(
    ({ uid, durdu }) => !durdu || vehicle?.uyeler.includes(uid),
  );
  // Saved members follow the order of the technician list, not the order of ticking, and a ticked
  // uid without a row in that list is left out. With technicians a, b, c and ticks c, a, x the
  // result is a, c.
  const uyeler = technicians.map(({ uid }) => uid).filter((uid) => selected.has(uid));
  const others = (vehicles ?? []).filter(({ id }) => id !== vehicle?.id);
  // Compares the members as sets, so order doesn't matter. Equal sizes aren't enough: going from
  // a, b to a, c leaves two ticks, but b is no longer among them, so the form is dirty.
  const isDirty =
    ad !== (vehicle?.ad ?? '') ||
    plaka !== (vehicle?.plaka ?? '') ||
    selected.size !== (vehicle?.uyeler.length ?? 0) ||
    !(vehicle?.uyeler ?? []).every((uid) => selected.has(uid));

  // Shared by saving and removing. The caller passes the record as it was before, so that
  // teamVehicleWrites can work from both states, and the list of vehicles that the change has to
  // take into account.
  const saveTeamVehicle = (
    saved: TeamVehicle,
    all: readonly TeamVehicle[],
    opened: TeamVehicle | undefined,
  ) =>
    trackPendingWrite(
      teamVehicleWrites({
        vehicle: saved,
        opened,
        vehicles: all,
        staff: new Set(Object.keys(business.ekip)),
        by: repository.actorName,
        // A path is built for whichever vehicle id is asked for, so the writes aren't bound to the
        // one being edited.
        pathOf: (id) => repository.path('ekipAraclari', id),
      }),
      'Ekip aracı',
    );

  // Copies the set before changing it: React skips the render when state is set to the same
  // object, so altering selected in place would leave the tick unchanged on screen.
  function choose(uid: string, on: boolean) {
    const chosen = new Set(selected);
    if (on) chosen.add(uid);
    else chosen.delete(uid);
    setSelected(chosen);
  }

  // Checks run from cheap to intrusive: field problems first, then whether the vehicles have
  // loaded, and the question about material last. Any of them can stop the save with the form
  // still open.
  async function submitTeamVehicleForm() {
    const found = vehicleProblem({ ad, plaka, uyeler });
    setProblem(found);
    if (found) return;
    // Without the other vehicles the save can't take into account that a chosen technician already
    // belongs to one of them, so it waits for the list.
    if (!vehicles) return showSnackMessage('Araçlar yükleniyor, birazdan yeniden dene.');
    // Asks just when this save empties a vehicle that had members and still holds material. A
    // vehicle that had none before, or goes from two members to one, is saved without the
    // question.
    const losesItsLast =
      vehicle && vehicle.uyeler.length > 0 && uyeler.length === 0 && holdsMaterial(custody);
    if (losesItsLast) {
      const agreed = await confirmAction({
        title: 'Araçta malzeme var',
        text: 'Son ustayı da çıkarırsan araçtaki malzemeyi kimse depoya iade edemez. Önce ustalara malzemeyi iade ettir, sonra çıkar. Yine de kaydedilsin mi?',
        yes: 'Yine de kaydet',
      });
      // The page may have been closed while the dialog was up; then nothing is written, even after
      // a yes.
      if (!agreed || !isOpen()) return;
    }
    // An existing vehicle keeps its id, so the write goes to the same record. A new one gets its
    // id here on the client, before anything is sent.
    saveTeamVehicle(
      { id: vehicle?.id ?? newId(), ad, plaka: normalisedPlate(plaka), uyeler },
      vehicles,
      vehicle,
    );
    close();
    showSnackMessage(vehicle ? 'Ekip aracı kaydedildi.' : 'Ekip aracı tanımlandı.');
  }

  async function removeTeamVehicle(opened: TeamVehicle) {
    const agreed = await confirmAction({
      title: 'Ekip aracı kaldırılsın mı?',
      text: `${opened.ad} listeden kalkar. Araçta malzeme yok; ustalar kendi araçlarıyla çalışır.`,
      yes: 'Kaldır',
    });
    if (!agreed || !isOpen()) return;
    // Prefers the record from the live query, because members may have changed since the editor
    // opened; the opened one serves while the list is missing or no longer contains it.
    const latest = vehicles?.find(({ id }) => id === opened.id) ?? opened;
    // The button depends on the ticks in the form, so the stored record can still list members.
    // They are taken out through the normal save first, and the document is deleted afterwards.
    if (latest.uyeler.length > 0) saveTeamVehicle({ ...latest, uyeler: [] }, [], latest);
    const path = repository.path('ekipAraclari', opened.id);
    trackPendingWrite([{ path, delete: true }], 'Ekip aracının kaldırılması');
    close();
    showSnackMessage('Ekip aracı kaldırıldı.');
  }

  // Tells where else a technician belongs. If he is in Ekip 2, the row says he is in it while
  // unticked, and that he will be taken out of it once ticked. Undefined when no other vehicle has
  // him.
  function whereabouts(uid: string): string | undefined {
    const other = vehicleOfMember(others, uid);
    return other && `${other.ad} ${selected.has(uid) ? 'aracından çıkar' : 'aracında'}`;
  }

  // Judged by the current ticks, including unsaved ones, so unticking the last technician can
  // bring up the remove button before anything is saved.
  const isEmpty = isVehicleRemovable(
    selected,
    technicians.map(({ uid }) => uid),
    custody,
  );
  return (
    <UnsavedChangesGuard isDirty={() => isDirty}>
      <TopBar title={vehicle?.ad ?? 'Yeni ekip aracı'} />
      <PageWidthBox>
        <PageColumn gap={16}>
          <p className={styles.note}>
            Birden çok usta aynı aracı kullanıyorsa: depo malzemeyi araca teslim eder, araçtaki her usta
            işinde kullanır ve iade eder. Sayım ve seviye araç için tutulur.
          </p>
          <TextField
            label="Aracın adı"
            placeholder="Ör. Ekip 1"
            autoComplete="off"
            autoFocus={!vehicle}
            value={ad}
            onChange={({ target }) => setName(target.value)}
            slotProps={{ htmlInput: { autoCapitalize: 'sentences', maxLength: 60 } }}
          />
          <TextField
            label="Plaka (isteğe bağlı)"
            autoComplete="off"
            value={plaka}
            onChange={({ target }) => setPlate(target.value)}
            slotProps={{ htmlInput: { autoCapitalize: 'characters', maxLength: 20 } }}
          />
          <div>
            <SectionHeading title="Araçtaki ustalar" />
            {technicians.length === 0 && (
              <IconNoticeRow icon={IconEngineering} message="Teknik servis departmanında usta yok." />
            )}
            {technicians.map(({ uid, ad: name }) => (
              <OptionRow
                key={uid}
                kind="box"
                label={name}
                detail={whereabouts(uid)}
                on={selected.has(uid)}
                onChanged={(on) => choose(uid, on)}
              />
            ))}
          </div>
          <p className={styles.note}>
            Usta aynı anda tek araçta olur. Araçtan çıkardığın ustanın kullandığı malzeme araçta kalır.
          </p>
          <Problem>{problem}</Problem>
          {vehicle && (
            <Removal isEmpty={isEmpty} isAwaiting={isAwaiting} onRemove={() => removeTeamVehicle(vehicle)} />
          )}
        </PageColumn>
      </PageWidthBox>
      <BottomActionBar primaryLabel="Kaydet" onPrimary={submitTeamVehicleForm} />
    </UnsavedChangesGuard>
  );
}

interface RemovalProps {
  /** Neither material nor people are left in it. */
  isEmpty: boolean;
  /** Undefined until it is known what the depot still sends. */
  isAwaiting: boolean | undefined;
  onRemove: () => void;
}

/**
 * Order matters here: an empty vehicle shows nothing while the requests are unknown, since a
 * button offered too early could remove a vehicle that material is still coming to.
 */
function Removal({ isEmpty, isAwaiting, onRemove }: RemovalProps) {
  if (isEmpty && isAwaiting === undefined) return null;
  if (isEmpty && !isAwaiting) {
    return (
      <Button color="error" onClick={onRemove}>
        Aracı kaldır
      </Button>
    );
  }
  // Reached when the vehicle isn't empty, or is empty with material on its way. The text names
  // whichever of the two stands in the way; if both do, the one about emptying it comes first.
  return (
    <p className={styles.removal}>
      {isEmpty
        ? 'Depodan bu araca malzeme gelecek. Aracı, malzeme teslim alınıp iade edilince kaldırabilirsin.'
        : 'Aracı kaldırmak için önce araçtaki malzemeyi ustalara depoya iade ettir, sonra ustaları çıkar.'}
    </p>
  );
}
