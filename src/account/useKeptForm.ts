import { useEffect, useRef } from 'react';
import { useAppState } from '#/account/appState';
import { showSnackMessage } from '#/kit/dialogs/showSnackMessage';
import { isMap } from '#/model/record';
import { formDraftFolder } from '#/platform/files';
import { parsed } from '#/platform/preferences';

interface EditorWithForm<Form> {
  /** What it opened with. */
  first: Form;
  form: Form;
  isDirty: () => boolean;
  change: (changes: Partial<Form>) => void;
  /** Fields that mean something only beside each other, such as an hour and its day. */
  together?: readonly string[];
  /** A field that opens with today: the day that stood there comes back, though nobody changed it. */
  day?: keyof Form;
  /** What the record held then. Once that is different, what was written over it doesn't come back. */
  over?: unknown;
}

/** Whoever opens a second offer for a customer over the first one means another: what he writes in the first stays there. */
const openFiles = new Set<string>();

/**
 * Keeps what is half written until the page closes: a phone ends an application in the background without a word.
 * Who opens the same editor again finds it filled in, and is told. `name` says of which record, and for what; it is
 * undefined as long as the form still waits for what it opens with.
 */
export function useKeptForm<Form extends object>(name: string | undefined, editor: EditorWithForm<Form>) {
  const uid = useAppState().repository.person.id;
  const file = name && `${uid}.${name}.json`;
  const latest = useRef(editor);
  const wasRead = useRef(false);
  useEffect(() => {
    latest.current = editor;
  });

  useEffect(() => {
    if (!file || openFiles.has(file)) return;
    openFiles.add(file);
    let isOpen = true;
    inTurn('okunamadı', async () => {
      const stored = isOpen && (await formDraftFolder.read(file));
      if (!isOpen) return;
      wasRead.current = true;
      if (!stored) return;
      // It is kept again once it is shown: one that breaks the page does so only this time.
      await formDraftFolder.delete(file);
      const kept = keptForm(new TextDecoder().decode(stored));
      if (isOpen && kept) showAgain(kept, () => latest.current);
    });
    return () => {
      openFiles.delete(file);
      isOpen = false;
      if (wasRead.current) inTurn('silinemedi', () => formDraftFolder.delete(file));
    };
  }, [file]);

  const { form } = editor;
  useEffect(() => {
    if (!file) return;
    const timer = setTimeout(
      () =>
        inTurn('saklanamadı', async () => {
          if (wasRead.current) await keep(file, latest.current);
        }),
      500,
    );
    return () => clearTimeout(timer);
  }, [file, form]);
}

/** The next person on this phone finds nothing, nor does the same one. */
export const forgetKeptForms = () =>
  inTurn('silinemedi', async () => {
    await Promise.all((await formDraftFolder.list()).map(formDraftFolder.delete));
  });

let line = Promise.resolve();

/** One after the other, or what was removed would be written once more. */
function inTurn(failure: string, work: () => Promise<void>): Promise<void> {
  line = line.then(work).catch((error) => console.error(`Yarım kalan yazı ${failure}: `, error));
  return line;
}

const longestKept = 3 * 24 * 3_600_000;

interface KeptForm {
  since: number;
  over: string;
  /** Only the day and those that differ from what the editor opened with: the others may have changed. */
  fields: object;
}

const textOf = (value: unknown) => JSON.stringify(value) ?? '';

type Compared<Form> = Pick<EditorWithForm<Form>, 'first' | 'form' | 'together'>;

/** What differs from what the editor opened with. */
export function changedFields<Form extends object>({ first, form, together = [] }: Compared<Form>) {
  const isChanged = (field: string) =>
    textOf(form[field as keyof Form]) !== textOf(first[field as keyof Form]);
  const changed = Object.entries(form).filter(([field]) =>
    (together.includes(field) ? together : [field]).some(isChanged),
  );
  return Object.fromEntries(changed) as Partial<Form>;
}

async function keep<Form extends object>(file: string, editor: EditorWithForm<Form>) {
  if (!editor.isDirty()) return formDraftFolder.delete(file);
  const { day, form, over } = editor;
  const fields = { ...(day && { [day]: form[day] }), ...changedFields(editor) };
  const kept: KeptForm = { since: Date.now(), over: textOf(over), fields };
  await formDraftFolder.writeAtomic(file, new TextEncoder().encode(JSON.stringify(kept)));
}

const storedMoment = /^\d{4}-\d\d-\d\dT\d\d:\d\d:\d\d\.\d{3}Z$/;

function keptForm(stored: string): KeptForm | undefined {
  const kept = parsed(stored, (_, value) =>
    typeof value === 'string' && storedMoment.test(value) ? new Date(value) : value,
  );
  return isMap(kept) && Number(kept.since) > Date.now() - longestKept
    ? (kept as unknown as KeptForm)
    : undefined;
}

function showAgain<Form extends object>({ over, fields }: KeptForm, latest: () => EditorWithForm<Form>) {
  const editor = latest();
  if (over !== textOf(editor.over)) {
    showSnackMessage('Kayıt bu arada değişmiş; yarım kalan yazdıkların silindi.');
    return;
  }
  // What he has changed by now stays as he has it.
  const changed = changedFields(editor);
  const others = Object.entries(fields).filter(([field]) => !(field in changed));
  editor.change(Object.fromEntries(others) as Partial<Form>);
  showSnackMessage('Yarım kalmıştı; yazdıkların duruyor.', 'Baştan başla', () => {
    const written = latest().form;
    latest().change(latest().first);
    showSnackMessage('Yazdıkların silindi.', 'Geri al', () => latest().change(written));
  });
}
