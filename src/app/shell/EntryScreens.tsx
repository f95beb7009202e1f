import { useRef } from 'react';
import { Layer } from '#/kit/pages/Layer';
import { PageBody } from '#/kit/pages/PageBody';
import type { Page } from '#/kit/pages/page';

interface EntryScreensProps {
  screens: { key: string; page: Page<object, unknown> }[];
  selected: string;
}

const noProps = {};

/**
 * The screens of a home's menu. Each is made at its first visit, and then stands as it was left; a screen reader
 * begins at its title each time.
 */
export function EntryScreens({ screens, selected }: EntryScreensProps) {
  const visited = useRef(new Set<string>()).current;
  visited.add(selected);
  return screens
    .filter(({ key }) => visited.has(key))
    .map(({ key, page }) => (
      <Layer key={key} onTop={key === selected} covered={key !== selected} fromTitle>
        <PageBody page={page} props={noProps} />
      </Layer>
    ));
}
