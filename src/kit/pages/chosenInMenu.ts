import { useEffect } from 'react';
import { sharedValue } from '#/kit/sharedValue';

/** The entry that was chosen last: a new object each time, also when its page was open already. */
export const chosenInMenu = sharedValue({ key: '' });

/** A page of the menu stands as it was left. Some begin with the present all the same when their entry is chosen. */
export function useWhenChosenInMenu(key: 'kasa' | 'rapor', begin: () => void): void {
  useEffect(() =>
    chosenInMenu.listen(() => {
      if (chosenInMenu.get().key === key) begin();
    }),
  );
}
