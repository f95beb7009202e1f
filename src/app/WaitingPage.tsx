import type { ReactNode } from 'react';
import { PageColumn } from '#/kit/frames/PageColumn';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { RowsCard } from '#/kit/frames/RowsCard';
import { TopBar } from '#/kit/frames/TopBar';
import { EmptyState } from '#/kit/views/EmptyState';
import { LoadingView } from '#/kit/views/LoadingView';
import { LongList } from '#/kit/views/LongList';
import IconCheck from '~icons/ic/outline-check-circle';

interface WaitingPageProps<Item> {
  title: string;
  emptyTitle: string;
  emptyMessage: string;
  items: readonly Item[] | undefined;
  children: (item: Item) => ReactNode;
}

/** All that waits of one kind, a row each; a row goes as soon as somebody has seen to it. */
export function WaitingPage<Item extends { id: string }>({ items, ...page }: WaitingPageProps<Item>) {
  return (
    <>
      <TopBar title={page.title} />
      <PageWidthBox>
        {!items && <LoadingView />}
        {items?.length === 0 && (
          <EmptyState icon={IconCheck} title={page.emptyTitle} message={page.emptyMessage} />
        )}
        {items && items.length > 0 && (
          <PageColumn>
            <RowsCard>
              <LongList items={items} rowHeight={72}>
                {page.children}
              </LongList>
            </RowsCard>
          </PageColumn>
        )}
      </PageWidthBox>
    </>
  );
}
