import { signInWithEmailAndPassword } from 'firebase/auth';
import { beforeEach, expect, test, vi } from 'vitest';
import { signIn } from '#/account/signIn';
import { loginDomain } from '#/platform/deployment';

vi.mock('#/account/signInClient', () => ({ signInClient: {} }));
vi.mock('firebase/auth', async (original) => ({
  ...(await original()),
  signInWithEmailAndPassword: vi.fn(),
}));

const service = vi.mocked(signInWithEmailAndPassword);
const refuses = (code: string, message = '') =>
  service.mockRejectedValueOnce(Object.assign(new Error(message), { code: `auth/${code}` }));
const tried = () => service.mock.calls.map(([, address, password]) => `${address} ${password}`);
const enter = (name: string, password: string) => signIn(name, password, async () => undefined);

beforeEach(() => {
  vi.stubGlobal('window', { localStorage: {} });
  service.mockReset();
  vi.spyOn(console, 'error').mockImplementation(() => {});
});

test('a name with a circumflex is tried in both its forms, the password as it was typed', async () => {
  refuses('invalid-credential');
  expect(await enter('Hâl 1', ' kombi ')).toBeUndefined();
  expect(tried()).toEqual([`hal1@${loginDomain}  kombi `, `hl1@${loginDomain}  kombi `]);
});

test.each([
  ['network-request-failed', 'İnternet bağlantısı yok. Giriş için internet gerekli.'],
  ['user-disabled', expect.stringContaining('Bu hesabın girişi kapalı.')],
  ['internal-error', 'Giriş yapılamadı. Biraz sonra yeniden dene.'],
])('"%s" isn’t worth a second form of the name', async (code, text) => {
  refuses(code);
  expect(await enter('Hâl 1', 'x')).toEqual(text);
  expect(tried()).toHaveLength(1);
});

test('what the service says of the pair counts more than its code; nothing typed asks nobody', async () => {
  refuses('internal-error', '{"message":"INVALID_LOGIN_CREDENTIALS"}');
  expect(await enter('usta', 'x')).toBe('Kullanıcı adı ya da şifre hatalı.');
  expect(await enter(' ', 'x')).toBe('Kullanıcı adı ve şifreyi yaz.');
  expect(tried()).toHaveLength(1);
});

test('a browser that keeps no site data says so, before anybody is signed in halfway', async () => {
  vi.stubGlobal('window', {
    get localStorage() {
      throw new DOMException('Access is denied for this document.', 'SecurityError');
    },
  });
  expect(await enter('usta', 'x')).toContain('Tarayıcın girişe izin vermiyor.');
  expect(tried()).toEqual([]);
});
