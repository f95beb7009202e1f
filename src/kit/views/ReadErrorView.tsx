import { RetryView } from '#/kit/views/RetryView';
import styles from './ReadErrorView.module.css';

/** Instead of a page whose data couldn't be read. The title says what: "Kasa açılamadı". */
export function ReadErrorView({ title, onRetry }: { title: string; onRetry: () => void }) {
  return (
    <div className={styles.page}>
      <RetryView
        title={title}
        message="İnternet bağlantını kontrol edip yeniden dene; düzelmezse destek hattına yaz."
        onRetry={onRetry}
      />
    </div>
  );
}
