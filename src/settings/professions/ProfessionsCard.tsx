import Button from '@mui/material/Button';
import { useAppState, useBusiness } from '#/account/appState';
import { useLive } from '#/data/useLive';
import { Card } from '#/kit/frames/Card';
import { Note } from '#/kit/views/Note';
import { StatusNote } from '#/kit/views/StatusNote';
import { activityFieldNames } from '#/settings/professions/activityFields';
import { addActivityFieldFromSettings } from '#/settings/professions/addActivityFieldFromSettings';
import IconAdd from '~icons/ic/round-add';
import styles from './ProfessionsCard.module.css';

/** The trades of the business: devices, brands and work kinds on every form follow from them. */
export function ProfessionsCard() {
  const { meslekler } = useBusiness();
  const professions = useLive(useAppState().professions);
  const names = activityFieldNames(meslekler, professions);
  return (
    <Card title="Faaliyet alanları">
      {names.length > 0 ? (
        <ul className={styles.names}>
          {names.map((name) => (
            <li key={name}>
              <StatusNote tone="sonuk">{name}</StatusNote>
            </li>
          ))}
        </ul>
      ) : (
        <Note>Alan seçilmedi. Seçince cihaz türleri, markalar ve işler hazır gelir.</Note>
      )}
      <Button
        className={styles.add}
        startIcon={<IconAdd />}
        onClick={() => addActivityFieldFromSettings(meslekler, professions)}
      >
        Alan ekle
      </Button>
    </Card>
  );
}
