import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { DirectUploads } from '#/data/photos/DirectUploads';
import { pendingPhotosText, photoUploadStatus } from '#/data/photos/photoQueueTexts';
import type { PhotoUploadTask } from '#/data/photos/photoTask';
import { storedPhotoEntries } from '#/data/photos/storedPhotoEntries';
import { moveView, toggleZoom, wholeView } from '#/data/photos/zoomedView';
import type { JobPhoto } from '#/model/jobPhoto';

const waiting = (storageYolu: string, more: Partial<PhotoUploadTask> = {}): PhotoUploadTask => ({
  storageYolu,
  yerelDosya: storageYolu,
  eklenme: new Date(0),
  kullanici: 'hasan',
  deneme: 0,
  red: 0,
  bagsiz: false,
  ilkRed: null,
  ...more,
});

test('a photo tells whether it is still to be sent', () => {
  const tasks = [waiting('a'), waiting('b', { red: 1 }), waiting('c', { bagsiz: true })];
  expect(['a', 'b', 'c', 'd'].map((path) => photoUploadStatus(tasks, path))).toEqual([
    'Gönderilecek',
    'Gönderilemiyor',
    undefined,
    undefined,
  ]);
});

test('a finished visit tells how many of its photos are still here', () => {
  const say = (...tasks: PhotoUploadTask[]) =>
    pendingPhotosText([...tasks, waiting('x')], ['a', 'b', 'c'], true);
  expect(say()).toBeUndefined();
  expect(say(waiting('a'), waiting('b'))).toEqual({
    text: '2 fotoğraf gönderilecek; internet gelince kendisi gider.',
    refused: false,
  });
  expect(say(waiting('a'), waiting('b'), waiting('c', { red: 2 }))).toEqual({
    text: '2 fotoğraf gönderilecek; 1 fotoğraf gönderilemiyor (yetki yok).',
    refused: true,
  });
  expect(say(waiting('a', { red: 1 }))).toEqual({
    text: '1 fotoğraf gönderilemiyor: hesabının yetkisi yok; patronuna sor.',
    refused: true,
  });
});

beforeEach(() => {
  vi.useFakeTimers();
  vi.spyOn(console, 'error').mockImplementation(() => {});
});
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

const photo: JobPhoto = { id: '1', yol: 'isler/1/1.jpg', tur: 'sonra', tarih: new Date(0) };
const bytes = new Uint8Array([1]);

test('a photo that the phone couldn’t keep is sent while its page is open, thirty times at most', async () => {
  const send = vi.fn(async () => Promise.reject(new Error('no connection')));
  const onSent = vi.fn();
  const uploads = new DirectUploads(send, onSent);
  uploads.add(photo, bytes);
  await vi.advanceTimersByTimeAsync(19_999);
  expect(send).toHaveBeenCalledTimes(1);
  expect(uploads.waiting.get()).toMatchObject([{ failed: true, attempts: 1 }]);
  await vi.advanceTimersByTimeAsync(3_600_000);
  expect(send).toHaveBeenCalledTimes(30);

  send.mockImplementation(async () => undefined as never);
  uploads.retry(photo);
  await vi.advanceTimersByTimeAsync(0);
  expect(uploads.waiting.get()).toEqual([]);
  expect(onSent).toHaveBeenCalledExactlyOnceWith(photo);
});

test('nothing is tried again once the page is closed; what was under way is still told', async () => {
  let arrive = () => {};
  const send = vi.fn((path: string) =>
    path === photo.yol ? new Promise<void>((done) => (arrive = done)) : Promise.reject(new Error('no')),
  );
  const onSent = vi.fn();
  const uploads = new DirectUploads(send, onSent);
  uploads.add(photo, bytes);
  uploads.add({ ...photo, yol: 'isler/1/2.jpg' }, bytes);
  await vi.advanceTimersByTimeAsync(0);
  uploads.close();
  arrive();
  await vi.advanceTimersByTimeAsync(60_000);
  expect(send).toHaveBeenCalledTimes(2);
  expect(onSent).toHaveBeenCalledExactlyOnceWith(photo);
});

test('an enlarged photo stays under the fingers and within its frame', () => {
  const frame = { width: 400, height: 800 };
  const at = { x: 100, y: 0 };
  const near = moveView(wholeView, { from: at, to: at, factor: 2 }, frame);
  expect(near).toEqual({ scale: 2, x: -100, y: 0 });
  expect(moveView(near, { from: at, to: { x: 900, y: 10 } }, frame)).toEqual({ scale: 2, x: 200, y: 10 });
  expect(toggleZoom(near, at, frame)).toEqual(wholeView);
  expect(toggleZoom(wholeView, at, frame).scale).toBe(2.5);
});

test('a photo leaves a job with every entry that names it', () => {
  const written = { ...photo };
  const elsewhere = { id: '1', yol: photo.yol, tarih: new Date(5) };
  const stored = [elsewhere, { id: '2', yol: 'isler/1/2.jpg' }, 'damaged'];
  expect(storedPhotoEntries(stored, photo)).toEqual([written, elsewhere]);
  expect(storedPhotoEntries(undefined, photo)).toEqual([written]);
  // Damaged entries have no path in common, only its lack.
  expect(storedPhotoEntries([{ yol: '' }], { ...photo, yol: '' })).toEqual([{ ...photo, yol: '' }]);
});
