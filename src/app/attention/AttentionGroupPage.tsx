import { buildAttentionItems } from '#/app/attention/buildAttentionItems';
import type { HomeCardKind } from '#/app/attention/homeCard';
import { useSessionWork } from '#/app/useSessionWork';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { RowsCard } from '#/kit/frames/RowsCard';
import { TopBar } from '#/kit/frames/TopBar';
import { EmptyState } from '#/kit/views/EmptyState';
import { ListRow, rowArrow } from '#/kit/views/ListRow';
import { LoadingView } from '#/kit/views/LoadingView';
import { LongList } from '#/kit/views/LongList';
import IconCheck from '~icons/ic/outline-check-circle';
import styles from './AttentionGroupPage.module.css';

/** What waits of one kind; a line goes as soon as somebody has seen to it. */
export function AttentionGroupPage({ kind, title }: { kind: HomeCardKind; title: string }) {
  const cards = useSessionWork(buildAttentionItems);
  const lines = cards?.filter((card) => card.kind === kind).flatMap((card) => card.lines);
  return (
    <>
      <TopBar title={title} />
      <PageWidthBox>
        {!lines && <LoadingView />}
        {lines?.length === 0 && (
          <EmptyState
            icon={IconCheck}
            title="Bekleyen kayıt kalmadı"
            message="Bu konuda yeni bir şey olunca bildirimlerde görünür."
          />
        )}
        {lines && lines.length > 0 && (
          <div className={styles.body}>
            <RowsCard>
              <LongList items={lines.map((line) => ({ ...line, id: line.key }))} rowHeight={64}>
                {({ title: name, subtitle, onTap }) => (
                  <ListRow title={name} detail={subtitle} trailing={onTap && rowArrow} onTap={onTap} />
                )}
              </LongList>
            </RowsCard>
          </div>
        )}
      </PageWidthBox>
    </>
  );
}
