/*
 * Asks in a sheet what a new count should cover and hands the choice to close. The places are the
 * main depot, the team vehicles and the technicians; the last two are offered only if the business
 * has a team. Categories come from the active stock cards and are asked only for the main depot.
 * Nothing is stored here: the caller gets the choice and starts the count.
 */
import Button from '@mui/material/Button';
import { useState } from 'react';
import { of } from 'rxjs';
import { useAppState, useBusiness } from '#/account/appState';
import { watchTeamVehicles } from '#/data/materialQueries';
import { useLive } from '#/data/useLive';
import { useWatch } from '#/data/useWatch';
import { DialogColumn } from '#/kit/dialogs/DialogColumn';
import { SheetFrame } from '#/kit/dialogs/DialogFrame';
import { comparePlain } from '#/kit/text/order';
import { Note } from '#/kit/views/Note';
import { teamTechnicians } from '#/model/rights';
import type { CountPlace } from '#/model/stockCountWrites';
import { type TeamVehicle, vehicleDepotId } from '#/model/teamVehicle';
import { ToggleChip } from '#/stock/ToggleChip';
import IconGroups from '~icons/ic/outline-groups';
import IconTruck from '~icons/ic/outline-local-shipping';
import styles from './CountStartSheet.module.css';

export interface CountChoice {
  /**
   * Either 'depo' for the main depot or the id and name of a holder.
   */
  place: CountPlace;
  /** "" for everything that lies there. */
  category: string;
}

/**
 * Used both for a business without a team and while the vehicles are still loading, so the code
 * below needs no case for a missing list.
 */
const noVehicles: TeamVehicle[] = [];

/** Where is counted, and in the depot also what. */
export function CountStartSheet({ close }: { close: (choice?: CountChoice) => void }) {
  const { repository, activeStockCards } = useAppState();
  const business = useBusiness();
  const { isletme } = business;
  const cards = useLive(activeStockCards) ?? [];
  // Without a team no vehicles are queried; the stream just gives the empty list. The watch
  // depends on the repository and on isletme.
  const vehicles =
    useWatch(() => (isletme ? watchTeamVehicles(repository) : of(noVehicles)), [repository, isletme]).value ??
    noVehicles;
  // "" stands for the main depot.
  const [holderId, chooseHolder] = useState('');
  const [category, chooseCategory] = useState('');

  // Everybody who belongs to some team vehicle, needed below to tell a person's own stock from
  // that of the vehicle.
  const members = new Set(vehicles.flatMap((vehicle) => vehicle.uyeler));
  const technicians = isletme ? teamTechnicians(business) : [];
  // Vehicles come first, then technicians. A technician who is also a vehicle's member gets
  // "(kişisel)" behind his name, so the two places aren't mixed up. The addition is for the chip
  // only; name stays plain, and that is what goes into the count.
  const holders = [
    ...vehicles.map(({ id, ad }) => ({
      holderId: vehicleDepotId(id),
      name: ad,
      label: ad,
      icon: IconGroups,
    })),
    ...technicians.map(({ uid, ad }) => ({
      holderId: uid,
      name: ad,
      label: members.has(uid) ? `${ad} (kişisel)` : ad,
      icon: IconTruck,
    })),
  ];
  // Looked up anew on each render. If the chosen holder drops out of the list, this is undefined
  // and the main depot is selected again.
  const chosen = holders.find((one) => one.holderId === holderId);
  // Trimmed before the Set, so "Kablo" and "Kablo " give one chip. Cards with a blank category add
  // none; their items are reached through "Hepsi".
  const categories = [...new Set(cards.map((card) => card.kategori.trim()))]
    .filter(Boolean)
    .sort(comparePlain);

  function start() {
    // The category may still hold a choice made before the place was changed to a vehicle, so it
    // is dropped here.
    if (chosen) close({ place: { holderId: chosen.holderId, name: chosen.name }, category: '' });
    else close({ place: 'depo', category });
  }

  return (
    <SheetFrame
      title="Nereyi sayıyorsun?"
      actions={
        <Button variant="contained" fullWidth onClick={start}>
          Saymaya başla
        </Button>
      }
    >
      <DialogColumn>
        <div className={styles.places}>
          <ToggleChip label="Ana depo" selected={!chosen} onClick={() => chooseHolder('')} />
          {holders.map((one) => (
            <ToggleChip
              key={one.holderId}
              label={one.label}
              icon={one.icon}
              selected={one === chosen}
              onClick={() => chooseHolder(one.holderId)}
            />
          ))}
        </div>
        {!chosen && categories.length > 0 && (
          <>
            <h3 className={styles.question}>Neyi?</h3>
            <div className={styles.places}>
              <ToggleChip label="Hepsi" selected={category === ''} onClick={() => chooseCategory('')} />
              {categories.map((one) => (
                <ToggleChip
                  key={one}
                  label={one}
                  selected={one === category}
                  onClick={() => chooseCategory(one)}
                />
              ))}
            </div>
          </>
        )}
        <Note>
          Sayarken sistemdeki miktar görünmez. Barkod okutursan her okutma bir adet sayılır.
          {isletme && !chosen && ' Yeni gelen malı önce teslim al; yoksa iki kez sayılır.'}
        </Note>
      </DialogColumn>
    </SheetFrame>
  );
}
