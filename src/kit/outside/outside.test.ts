import { beforeEach, expect, test, vi } from 'vitest';
import { shownMessage } from '#/kit/dialogs/showSnackMessage';
import { callPhone, launchExternalUrl, openWhatsAppChat } from '#/kit/outside/outside';
import { openOutside } from '#/platform/links';

vi.mock('#/platform/links', () => ({ openOutside: vi.fn(async () => true) }));

beforeEach(() => {
  vi.mocked(openOutside).mockClear();
  shownMessage.set(undefined);
});
const opened = () => vi.mocked(openOutside).mock.calls.map(([link]) => link);
const said = () => shownMessage.get()?.text;

test('a message reaches WhatsApp as it was written', async () => {
  const text = 'Merhaba, Isı & Su\n%20 indirim + KDV';
  await openWhatsAppChat('0555 000 00 01', text);
  const link = new URL(opened()[0]!);
  expect(link.pathname).toBe('/905550000001');
  expect(link.searchParams.get('text')).toBe(text);
  // WhatsApp shows a "+" as it stands.
  expect(link.search).not.toContain('+');
});

test('without a valid number nothing opens, unless the person may choose the chat', async () => {
  await openWhatsAppChat('12345', 'Merhaba');
  expect(opened()).toEqual([]);
  expect(said()).toBe('Müşterinin geçerli bir telefon numarası yok.');
  await openWhatsAppChat('', '', { evenWithoutNumber: true });
  expect(opened()[0]).toMatch(/\/\?text=$/);
});

test('a call dials digits and plus sign only', async () => {
  await callPhone('+90 (555) 000-00-01');
  expect(opened()).toEqual(['tel:+905550000001']);
  await callPhone('yok');
  expect(said()).toBe('Telefon numarası yok.');
});

test('says so when nothing opened the link', async () => {
  vi.mocked(openOutside).mockResolvedValueOnce(false);
  await launchExternalUrl('https://ornek.example');
  expect(said()).toBe('Açılamadı.');
});
