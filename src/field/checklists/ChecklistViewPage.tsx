import { itemKindText } from '#/field/checklists/checklistTexts';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { TopBar } from '#/kit/frames/TopBar';
import type { Checklist } from '#/model/checklist';
import styles from './ChecklistsPage.module.css';

/** For who may not change it. */
export function ChecklistViewPage({ list }: { list: Checklist }) {
  return (
    <>
      <TopBar title={list.ad} />
      <PageWidthBox>
        <div className={styles.body}>
          <p className={styles.note}>Listeleri müdür ya da mühendis düzenler.</p>
          {list.maddeler.map((item, index) => (
            <div key={index} className={styles.item}>
              <b>{index + 1}.</b>
              <span className={styles.texts}>
                {item.baslik}
                <small>{`${itemKindText(item)} · ${item.zorunlu ? 'zorunlu' : 'isteğe bağlı'}`}</small>
              </span>
            </div>
          ))}
        </div>
      </PageWidthBox>
    </>
  );
}
