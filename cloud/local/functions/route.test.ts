import { initializeApp } from 'firebase/app';
import { connectFunctionsEmulator, getFunctions, httpsCallable } from 'firebase/functions';
import { expect, onTestFinished, test, vi } from 'vitest';
import type { Fields } from '#/model/writes';
import { Refusal } from '#cloud/functions/refusal';
import { functionsRoute } from '#cloud/local/functions/route';
import { listen } from '#cloud/local/http/listen';

test('the phone’s own client gets results, refusals with their field, and no secrets of a fault', async () => {
  const complaints = vi.spyOn(console, 'error').mockImplementation(() => {});
  const callable = (name: string, handle: (data: unknown) => unknown, megabytes?: number) => ({
    name,
    seconds: 0.2,
    megabytes,
    handle: async ({ data }: { data: unknown }) => (await handle(data)) as Fields,
  });
  const route = functionsRoute({
    callables: [
      callable('yanki', (data) => ({ data })),
      callable('buyuk', (data) => ({ length: (data as string).length }), 2),
      callable('ret', () => {
        throw new Refusal('already-exists', 'Bu kullanıcı adı alınmış.', 'kullaniciAdi');
      }),
      callable('hata', () => {
        throw new Error('password abc');
      }),
      callable('yavas', () => new Promise(() => {})),
    ],
    cloudFor: () => ({}) as never,
    verifyToken: () => undefined,
  });
  let worksHere = true;
  const server = await listen([route], { port: 0, host: '127.0.0.1' }, () => worksHere);
  onTestFinished(() => server.close());
  const functions = getFunctions(initializeApp({ projectId: 'ortafel' }), 'europe-west3');
  connectFunctionsEmulator(functions, '127.0.0.1', Number(new URL(server.url).port));
  const call = (name: string, data?: unknown) =>
    httpsCallable(
      functions,
      name,
    )(data).then(
      (answer) => answer.data,
      ({ code, message, details }) => ({ code, message, details }),
    );

  const million = 'x'.repeat(1_500_000);
  expect(await call('yanki', { a: [1, null] })).toEqual({ data: { a: [1, null] } });
  expect(await call('buyuk', million)).toEqual({ length: million.length });
  expect(await call('yanki', million)).toMatchObject({ code: 'functions/invalid-argument' });
  worksHere = false;
  expect(await call('buyuk', million)).toMatchObject({ code: 'functions/invalid-argument' });
  expect(await call('ret')).toEqual({
    code: 'functions/already-exists',
    message: expect.stringContaining('Bu kullanıcı adı alınmış.'),
    details: { alan: 'kullaniciAdi' },
  });
  expect(await call('hata')).toMatchObject({
    code: 'functions/internal',
    message: expect.stringMatching(/^INTERNAL/i),
  });
  expect(await call('yavas')).toMatchObject({ code: 'functions/deadline-exceeded' });
  expect(await call('yok')).toMatchObject({ code: 'functions/not-found' });
  expect(complaints).toHaveBeenCalledOnce();
  complaints.mockRestore();
});
