import { SearchField } from '#/kit/controls/SearchField';
import styles from './CustomerSearchField.module.css';

interface CustomerSearchFieldProps {
  value: string;
  onChanged: (text: string) => void;
  resultCount: number | undefined;
}

export function CustomerSearchField({ value, onChanged, resultCount }: CustomerSearchFieldProps) {
  return (
    <search>
      <SearchField
        label="Müşteri ara"
        placeholder="Ad, telefon ya da adres ara"
        value={value}
        onChanged={onChanged}
      />
      {value && resultCount !== undefined && (
        <p className={styles.count} role="status">
          {resultCount} sonuç
        </p>
      )}
    </search>
  );
}
