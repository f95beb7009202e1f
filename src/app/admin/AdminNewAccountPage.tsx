/*
 * Collects the details of a new account, creates its sign-in and record, and then shows the
 * credentials to hand over. The form keeps its fields in local state; submitting validates them,
 * opens the account under the typed name or a generated one, shows the dialog and closes the page.
 * The record is written inside the callback given to createStaffSignIn, because its uid is known
 * only there. A busy flag covers the whole run, which holds the page open and keeps the button
 * loading until it ends.
 */
import Button from '@mui/material/Button';
import Chip from '@mui/material/Chip';
import TextField from '@mui/material/TextField';
import { useState } from 'react';
import { newAccountWrite } from '#/account/admin/accountWrites';
import {
  createStaffSignIn,
  tryUserNameVariants,
  UserNameTakenError,
} from '#/account/admin/createStaffSignIn';
import { showCredentialsDialog } from '#/account/team/CredentialsDialog';
import { NewPasswordField } from '#/account/team/NewPasswordField';
import { watchProfessions } from '#/data/businessQueries';
import { describeServerError } from '#/data/errorTexts';
import { commitCounted } from '#/data/pendingWrites';
import { useWatch } from '#/data/useWatch';
import { SingleChoice } from '#/kit/controls/SingleChoice';
import { UserNameField } from '#/kit/controls/UserNameField';
import { useBusy } from '#/kit/controls/useBusy';
import { PageColumn } from '#/kit/frames/PageColumn';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { SectionHeading } from '#/kit/frames/SectionHeading';
import { TopBar } from '#/kit/frames/TopBar';
import { useLeaveGuard } from '#/kit/pages/useLeaveGuard';
import { usePage } from '#/kit/pages/usePage';
import { Note } from '#/kit/views/Note';
import { Problem } from '#/kit/views/Problem';
import { randomCode8 } from '#/model/randomCode';
import { generateAccountUserName, normalizeUserName, userNameProblem } from '#/model/userName';
import { ProfessionSearchField } from '#/settings/professions/ProfessionSearchField';
import styles from './AdminNewAccountPage.module.css';

/**
 * The keys are the values of isRepresentative themselves, so the choice can set that state
 * directly.
 */
const accountKinds = [
  { key: false, label: 'Teknik servis' },
  { key: true, label: 'Satış temsilcisi' },
];

/** An administrator opens an account for a new customer of Ortafel, and hands it over. */
export function AdminNewAccountPage() {
  // isOpen is asked after the waiting in submitNewAccount, when the page may be gone; close ends
  // the page after the handover.
  const { close, isOpen } = usePage();
  const [isRepresentative, setIsRepresentative] = useState(false);
  const [name, setName] = useState('');
  const [phone, setPhone] = useState('');
  const [userName, setUserName] = useState('');
  // The function itself is passed, not its result, so React calls it once for the first render.
  // Calling it here would make a new code on each render and throw it away.
  const [password, setPassword] = useState(randomCode8);
  const [professions, setProfessions] = useState<readonly string[]>([]);
  // Set by the profession field while a new profession is being written. The submit button stays
  // disabled meanwhile, so the account isn't opened without it.
  const [isAddingProfession, setIsAddingProfession] = useState(false);
  // Kept apart from problem because it is shown at the user name field, while problem appears
  // above the submit button.
  const [nameProblem, setNameProblem] = useState<string>();
  const [problem, setProblem] = useState<string>();
  const [busy, runOnce] = useBusy();
  // Leaving is refused while the account is being opened, since the password would otherwise go
  // unseen. The refusal itself does nothing, so the page simply stays.
  useLeaveGuard({ holds: () => busy, refused: () => {} });

  // One attempt under one name. It takes the name as a parameter because tryUserNameVariants may
  // call it repeatedly with different candidates, and the record must carry the same name as the
  // sign-in.
  const open = (candidate: string) =>
    createStaffSignIn(candidate, password, (uid) => {
      // Holds the form's values as they were in the render that started the submit. The
      // professions go along whichever kind is chosen.
      const account = { isRepresentative, name, phone, professions };
      return commitCounted([newAccountWrite(uid, candidate, account, new Date())]);
    });

  // Runs through runOnce, so busy covers the credentials dialog too: the button keeps loading
  // until the dialog is closed. Problems found before the try return early and leave the form as
  // it was.
  async function submitNewAccount() {
    // The normalised name is what is checked, used and shown later, so the credentials can differ
    // in form from what was typed.
    const chosen = normalizeUserName(userName);
    const found = userNameProblem(chosen);
    // Set even when nothing was found: undefined clears the message of an earlier attempt.
    setNameProblem(found);
    setProblem(undefined);
    if (found) return;
    // Checks the raw length, so blanks count too: five characters are refused, six pass. The
    // generated password can be edited, which is why it is checked here.
    if (password.length < 6) return setProblem('Şifre en az 6 karakter olmalı.');
    try {
      // A typed name gets a single attempt. If it is taken, the error goes to the catch below, so
      // the administrator picks another name and isn't given a variant unasked.
      if (chosen) await open(chosen);
      // Left blank, the name is generated from the name field and variants are tried through open
      // until the helper returns the one used. With a typed name the right side isn't evaluated,
      // so no second account is created.
      const used = chosen || (await tryUserNameVariants(generateAccountUserName(name), open));
      // The account exists by now; if the page has gone meanwhile, neither the dialog nor close
      // may act on whatever is shown instead.
      if (!isOpen()) return;
      // The only place where the password is put into text. It comes from the form's state,
      // together with the name really used.
      const lines = ['Ortafel giriş bilgilerin', `Kullanıcı adı: ${used}`, `Şifre: ${password}`];
      if (isRepresentative) lines.push('Hesap: Satış temsilcisi');
      await showCredentialsDialog(lines.join('\n'), 'Kullanıcı açıldı');
      close();
    } catch (error) {
      // A taken name belongs at its field, where typing clears it again. Any other failure is
      // shown above the button with the server's reason.
      if (error instanceof UserNameTakenError) setNameProblem('Bu kullanıcı adı alınmış.');
      else setProblem(`Açılamadı: ${describeServerError(error)}`);
    }
  }

  return (
    <>
      <TopBar title="Yeni kullanıcı" />
      <PageWidthBox>
        <PageColumn gap={16}>
          <SingleChoice
            label="Hesap türü"
            options={accountKinds}
            value={isRepresentative}
            onChosen={setIsRepresentative}
          />
          {isRepresentative && (
            <Note>
              Temsilci kendi başına kullanır: müşteriler, görüşmeler, alış-satış-kâr görünen teklifler, dönüş
              takibi, tahsilat ve ürün fiyat geçmişi. Usta ekranlarını görmez.
            </Note>
          )}
          <TextField
            label={isRepresentative ? 'Ad soyad / firma' : 'Firma / usta adı'}
            placeholder={isRepresentative ? 'Örn. Deniz Aksoy' : 'Örn. Aksoy Isıtma'}
            autoComplete="off"
            value={name}
            onChange={({ target }) => setName(target.value)}
            slotProps={{ htmlInput: { autoCapitalize: 'words' } }}
          />
          <TextField
            label="Telefon"
            type="tel"
            autoComplete="off"
            value={phone}
            onChange={({ target }) => setPhone(target.value)}
          />
          <UserNameField
            value={userName}
            onChanged={(typed) => {
              // Typing makes the last verdict on the name outdated, so its message goes at once
              // and the next submit checks again.
              setUserName(typed);
              setNameProblem(undefined);
            }}
            errorText={nameProblem}
            guidanceText={
              isRepresentative
                ? 'Boş bırakırsan ad soyad ya da firmadan üretilir.'
                : 'Boş bırakırsan firma ya da usta adından üretilir.'
            }
          />
          <NewPasswordField label="Şifre" value={password} disabled={busy} onChanged={setPassword} />
          {!isRepresentative && (
            <ProfessionChoice
              chosen={professions}
              onChanged={setProfessions}
              onAdding={setIsAddingProfession}
            />
          )}
          <Problem>{problem}</Problem>
          <Button
            variant="contained"
            loading={busy}
            disabled={isAddingProfession}
            onClick={() => runOnce(submitNewAccount)}
          >
            Kullanıcıyı aç
          </Button>
        </PageColumn>
      </PageWidthBox>
    </>
  );
}

interface ProfessionChoiceProps {
  chosen: readonly string[];
  /**
   * Takes a function of the earlier list, not a finished list, so two changes in quick succession
   * build on each other instead of the second overwriting the first.
   */
  onChanged: (change: (before: readonly string[]) => readonly string[]) => void;
  /** While a new one is being written, the account has to wait. */
  onAdding: (isAdding: boolean) => void;
}

/**
 * Lets professions be searched, added and removed, while the ids chosen stay with the page. Adding
 * goes through a Set: with a and b chosen, picking a again leaves a, b in that order. Removing
 * filters out the one id.
 */
function ProfessionChoice({ chosen, onChanged, onAdding }: ProfessionChoiceProps) {
  // Until the professions have loaded, and for an id not among them, a chip shows "…" as its
  // label; it can be removed all the same.
  const templates = useWatch(watchProfessions, []).value ?? [];
  return (
    <div className={styles.professions}>
      <SectionHeading title="Meslekler" />
      <ProfessionSearchField
        professions={templates}
        selected={new Set(chosen)}
        onSelected={(id) => onChanged((before) => [...new Set([...before, id])])}
        placeholder="Meslek ara: klima, kombi, güven…"
        onAdding={onAdding}
      />
      {chosen.length === 0 ? (
        <Note>
          Mesleğin adını yaz (ör. "kl" → Klima), çıkandan seç; markaları ve işlemleriyle hazır gelir.
        </Note>
      ) : (
        <div className={styles.chips}>
          {chosen.map((id) => (
            <Chip
              key={id}
              label={templates.find((template) => template.id === id)?.ad ?? '…'}
              onDelete={() => onChanged((before) => before.filter((other) => other !== id))}
            />
          ))}
        </div>
      )}
    </div>
  );
}
