import { useAppState } from '#/account/appState';
import { useQuery } from '#/account/useQuery';
import { watchSavedSignature } from '#/data/contractQueries';
import { decodeSignatureImage } from '#/kit/signature/decodeSignatureImage';
import { SignatureThumbnail } from '#/kit/signature/SignatureThumbnail';
import { formatDateDdMmYyyy } from '#/kit/text/dates';
import styles from './SavedSignatureRow.module.css';

/** The signature that is printed until a new one is saved. */
export function SavedSignatureRow() {
  const { repository } = useAppState();
  const uid = repository.person.id;
  const { value: saved } = useQuery(watchSavedSignature, uid);
  if (saved === undefined) return null;
  if (!saved || !decodeSignatureImage(saved.png))
    return <p className={styles.none}>Henüz kayıtlı imzan yok.</p>;
  return (
    <div className={styles.row}>
      <span>Kayıtlı imzan{saved.tarih && ` · ${formatDateDdMmYyyy(saved.tarih)}`}</span>
      <SignatureThumbnail image={saved.png} label="Kayıtlı imzan" />
    </div>
  );
}
