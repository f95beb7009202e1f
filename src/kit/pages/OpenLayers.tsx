import { DialogLayer } from '#/kit/dialogs/DialogLayer';
import { PageLayer } from '#/kit/pages/PageLayer';
import { openViews } from '#/kit/pages/pageStack';
import { useSharedValue } from '#/kit/sharedValue';

/** Either what lies over the whole window or what lies beside the side panel, in the order of opening. */
export function OpenLayers({ besidePanel }: { besidePanel: boolean }) {
  const views = useSharedValue(openViews);
  const top = views.at(-1);
  return views.map((view, place) => {
    if (view.besidePanel !== besidePanel) return null;
    const onTop = view === top;
    const covered = views.slice(place + 1).some((above) => above.page);
    return view.page ? (
      <PageLayer key={view.id} view={view} page={view.page} onTop={onTop} covered={covered} />
    ) : (
      <DialogLayer key={view.id} view={view} onTop={onTop} covered={covered} />
    );
  });
}
