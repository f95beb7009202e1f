import { useEffect, useRef } from 'react';
import { useAppState } from '#/account/appState';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { isMap } from '#/model/record';
import {
  parsed,
  preferenceKeys,
  readPreference,
  removePreference,
  writePreference,
} from '#/platform/preferences';

interface EditorWithForm<Form> {
  /** What it opened with. */
  first: Form;
  form: Form;
  isDirty: () => boolean;
  change: (changes: Partial<Form>) => void;
  /** What the record held then. Once that is different, what was written over it doesn't come back. */
  over?: unknown;
}

/**
 * Keeps what is half written until the page closes: a phone ends an application in the background without a word.
 * Who opens the same editor again finds it filled in, and is told. `name` says of which record, and for what; it is
 * undefined as long as the form still waits for what it opens with.
 */
export function useKeptForm<Form extends object>(name: string | undefined, editor: EditorWithForm<Form>) {
  const uid = useAppState().repository.person.id;
  const key = name && `${beginning}${uid}.${name}`;
  const latest = useRef(editor);
  const wasRead = useRef(false);
  useEffect(() => {
    latest.current = editor;
  });

  useEffect(() => {
    if (!key) return;
    let isOpen = true;
    async function fillIn(key: string) {
      const stored = await readPreference(key, '');
      if (!isOpen) return;
      wasRead.current = true;
      if (!stored) return;
      // It is kept again once it is shown: one that breaks the page does so only this time.
      await removePreference(key);
      const kept = keptForm(stored);
      if (isOpen && kept) showAgain(kept, () => latest.current);
    }
    fillIn(key).catch((error) => console.error('Yarım kalan yazı okunamadı: ', error));
    return () => {
      isOpen = false;
      if (wasRead.current) removePreference(key).catch(() => {});
    };
  }, [key]);

  const { form } = editor;
  useEffect(() => {
    if (!key) return;
    const timer = setTimeout(() => wasRead.current && keep(key, latest.current), 500);
    return () => clearTimeout(timer);
  }, [key, form]);
}

/** The next person on this phone finds nothing, nor does the same one. */
export async function forgetKeptForms(): Promise<void> {
  await Promise.all((await preferenceKeys(beginning)).map(removePreference));
}

const beginning = 'yarimForm.';
const longestKept = 3 * 24 * 3_600_000;

interface KeptForm {
  since: number;
  over: string;
  /** Only those that differ from what the editor opened with: the others may have changed. */
  fields: object;
}

const textOf = (value: unknown) => JSON.stringify(value) ?? '';

function keep<Form extends object>(key: string, { first, form, isDirty, over }: EditorWithForm<Form>) {
  const fields = Object.fromEntries(
    Object.entries(form).filter(([field, value]) => textOf(value) !== textOf(first[field as keyof Form])),
  );
  const kept: KeptForm = { since: Date.now(), over: textOf(over), fields };
  const done = isDirty() ? writePreference(key, JSON.stringify(kept)) : removePreference(key);
  done.catch((error) => console.error('Yarım kalan yazı saklanamadı: ', error));
}

const isMoment = /^\d{4}-\d\d-\d\dT\d\d:\d\d:\d\d\.\d{3}Z$/;

function keptForm(stored: string): KeptForm | undefined {
  const kept = parsed(stored, (_, value) =>
    typeof value === 'string' && isMoment.test(value) ? new Date(value) : value,
  );
  return isMap(kept) && Number(kept.since) > Date.now() - longestKept
    ? (kept as unknown as KeptForm)
    : undefined;
}

function showAgain<Form extends object>({ over, fields }: KeptForm, latest: () => EditorWithForm<Form>) {
  const { first, form, change, over: overNow } = latest();
  if (over !== textOf(overNow)) {
    showSnackMessage('Kayıt bu arada değişmiş; yarım kalan yazdıkların silindi.');
    return;
  }
  // What he has changed by now stays as he has it.
  const isUntouched = (field: string) =>
    textOf(form[field as keyof Form]) === textOf(first[field as keyof Form]);
  change(Object.fromEntries(Object.entries(fields).filter(([field]) => isUntouched(field))) as Partial<Form>);
  showSnackMessage('Yarım kalmıştı; yazdıkların duruyor.', 'Baştan başla', () => {
    const written = latest().form;
    latest().change(latest().first);
    showSnackMessage('Yazdıkların silindi.', 'Geri al', () => latest().change(written));
  });
}
