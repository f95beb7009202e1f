import Button from '@mui/material/Button';
import { type ReactNode, useState } from 'react';
import { RowList } from '#/kit/frames/RowList';
import { SectionHeading } from '#/kit/frames/SectionHeading';

interface FirstThreeProps<Item> {
  title: string;
  items: readonly Item[];
  /** Buttons at the right of the heading. */
  trailing?: ReactNode;
  children: (item: Item) => ReactNode;
}

/** The latest records under their heading; the others on demand, so that the page stays short. */
export function FirstThree<Item>({ title, items, trailing, children }: FirstThreeProps<Item>) {
  const [showsAll, setShowsAll] = useState(false);
  return (
    <section>
      <SectionHeading
        title={title}
        trailing={
          <>
            {items.length > 3 && (
              <Button onClick={() => setShowsAll(!showsAll)}>
                {showsAll ? 'Daha az' : `Tümü (${items.length})`}
              </Button>
            )}
            {trailing}
          </>
        }
      />
      <RowList>{(showsAll ? items : items.slice(0, 3)).map(children)}</RowList>
    </section>
  );
}
