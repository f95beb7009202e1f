import Button from '@mui/material/Button';
import TextField from '@mui/material/TextField';
import { useRef, useState } from 'react';
import { NoAccountButton } from '#/account/NoAccountButton';
import { PasswordField } from '#/account/PasswordField';
import { signIn } from '#/account/signIn';
import { useBusy } from '#/kit/controls/useBusy';
import { localCloud } from '#/platform/deployment';
import styles from './SignInScreen.module.css';

/** Always dark, like the seal it opens with. */
export function SignInScreen() {
  return (
    <main className={`dark ${styles.page}`}>
      <section className={styles.brand}>
        <img className={styles.seal} src="/assets/marka/muhur_deri.jpg" alt="Ortafel" />
        <p className={styles.trade}>TEKNİK SERVİS İŞ TAKİBİ</p>
        <p className={styles.promise}>Teknik servis işlerini telefondan ve bilgisayardan takip et.</p>
        <p className={styles.detail}>
          Telefonda ve bilgisayarda aynı kayıtları görürsün. Bakım zamanı gelen müşteriler listede çıkar,
          servis formları saklanır.
        </p>
      </section>
      <section className={styles.side}>
        <div className={styles.column}>
          <header className={styles.heading}>
            <h1>Giriş yap</h1>
            <p>Ortafel hesabınla devam et.</p>
          </header>
          <SignInForm />
        </div>
      </section>
    </main>
  );
}

function SignInForm() {
  const [userName, setUserName] = useState('');
  const [password, setPassword] = useState('');
  const [hidden, setHidden] = useState(true);
  const [problem, setProblem] = useState<string>();
  const [busy, runOnce] = useBusy();
  const passwordField = useRef<HTMLInputElement>(null);

  async function enter() {
    setProblem(undefined);
    // Only administrators have a second factor, and this page has to be there quickly.
    const failure = await signIn(userName, password, async (earlier) => {
      const { askSecondFactor } = await import('#/account/SecondFactorDialog');
      return askSecondFactor(earlier);
    });
    if (!failure) return;
    setProblem(failure);
    if (!userName.trim() || !password) return;
    setPassword('');
    passwordField.current?.focus();
  }

  async function askForHelp() {
    setProblem(undefined);
    // Most people know their password.
    const { requestForgottenPassword } = await import('#/account/forgottenPassword');
    setProblem(await requestForgottenPassword(userName));
  }

  return (
    <form
      className={styles.form}
      noValidate
      onSubmit={(event) => {
        event.preventDefault();
        void runOnce(enter);
      }}
    >
      <TextField
        fullWidth
        label="Kullanıcı adı"
        placeholder="Ör. aliusta"
        value={userName}
        onChange={(event) => setUserName(event.target.value)}
        onKeyDown={(event) => {
          if (event.key !== 'Enter' || password) return;
          event.preventDefault();
          passwordField.current?.focus();
        }}
        slotProps={{
          htmlInput: {
            autoComplete: 'username',
            autoCapitalize: 'none',
            autoCorrect: 'off',
            spellCheck: false,
            enterKeyHint: 'next',
          },
        }}
      />
      <PasswordField
        label="Şifre"
        value={password}
        onChange={setPassword}
        autoComplete="current-password"
        inputRef={passwordField}
        hidden={hidden}
        onToggle={() => setHidden(!hidden)}
        toggleLabel={hidden ? 'Şifreyi göster' : 'Şifreyi gizle'}
      />
      {problem && (
        <p className={styles.problem} role="alert">
          {problem}
        </p>
      )}
      <Button type="submit" variant="contained" className={styles.enter} loading={busy} fullWidth>
        Giriş yap
      </Button>
      <Button className={styles.forgotten} disabled={busy} onClick={() => runOnce(askForHelp)}>
        Şifremi unuttum
      </Button>
      <p className={styles.note}>
        {localCloud()
          ? 'Kullanıcı adını ve şifreni işletmenin sahibinden alırsın.'
          : 'Hesaplar yetkili satıcı tarafından açılır. Kullanıcı adın ve şifren sana teslim edilir.'}
      </p>
      <NoAccountButton />
      <span className={styles.mark} aria-hidden />
    </form>
  );
}
