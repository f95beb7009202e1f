import { RetryView } from '#/kit/views/RetryView';

/** Stands in the place of a service form that the server hasn't numbered yet. */
export function FormNumberNotice({ hasNumber, onRetry }: { hasNumber: boolean; onRetry: () => unknown }) {
  if (hasNumber) return null;
  return (
    <RetryView
      title="Numara bağlanınca verilir"
      message="Servis formunun numarasını sunucu verir; internet gelince form numarasıyla açılır."
      onRetry={onRetry}
    />
  );
}
