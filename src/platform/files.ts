import { Capacitor } from '@capacitor/core';
import { Directory, Filesystem } from '@capacitor/filesystem';
import { fromBase64, toBase64 } from '#/platform/base64';
import { isPhone } from '#/platform/isPhone';

/** A folder of the application's own, by plain file names. */
export interface PrivateFolder {
  list(): Promise<string[]>;
  /** Null when there is no such file. */
  read(name: string): Promise<Uint8Array<ArrayBuffer> | null>;
  /** The file is there whole or not at all, whenever the phone dies. */
  writeAtomic(name: string, bytes: Uint8Array): Promise<void>;
  delete(name: string): Promise<void>;
  /** Where other applications' plugins find the file. */
  uri(name: string): Promise<string>;
}

export const photoQueueFolder = privateFolder('foto_kuyrugu', Directory.Data);
/** Photos of jobs that are being finished: the queue forgets those whose job wasn't saved before a restart. */
export const finishDraftFolder = privateFolder('bitis_taslagi', Directory.Data);
/**
 * What is half written. Not in the preferences: a browser puts those on the disk up to a minute later, and what was saved
 * in that minute would come back.
 */
export const formDraftFolder = privateFolder('yarim_formlar', Directory.Data);
/** A browser's `keptTexts.ts`. */
export const keptTextFolder = privateFolder('saklanan_yazilar', Directory.Data);
/** The phone may empty these two whenever it needs room. */
export const photoCacheFolder = privateFolder('foto_onbellek', Directory.Cache);
export const sharingFolder = privateFolder('paylasim', Directory.Cache);

const unfinished = '.yaziliyor';

function privateFolder(folder: string, directory: Directory): PrivateFolder {
  const place = (name: string) => ({ path: `${folder}/${name}`, directory });
  let made: Promise<void> | undefined;

  /** A failure is forgotten, so that the next use tries again. */
  function make(): Promise<void> {
    made ??= makeFolder(folder, directory).catch((error) => {
      made = undefined;
      throw error;
    });
    return made;
  }

  async function uri(name: string): Promise<string> {
    return (await Filesystem.getUri(place(name))).uri;
  }

  async function remove(name: string) {
    if (await exists(place(name))) await Filesystem.deleteFile(place(name));
  }

  return {
    uri,
    delete: remove,
    async list() {
      await make();
      const { files } = await Filesystem.readdir({ path: folder, directory });
      return files.filter(({ type }) => type === 'file').map(({ name }) => name);
    },
    async read(name) {
      if (!(await exists(place(name)))) return null;
      // Through the plugin, a photo would cross over as text.
      if (isPhone()) return fetchBytes(Capacitor.convertFileSrc(await uri(name)));
      const { data } = await Filesystem.readFile(place(name));
      return typeof data === 'string' ? fromBase64(data) : new Uint8Array(await data.arrayBuffer());
    },
    async writeAtomic(name, bytes) {
      await make();
      if (!isPhone()) return putWhole(place(name), toBase64(bytes));
      const temporary = name + unfinished;
      try {
        await Filesystem.writeFile({ ...place(temporary), data: toBase64(bytes) });
        // No plugin promises to put a file over another.
        await remove(name);
        await Filesystem.rename({
          from: place(temporary).path,
          to: place(name).path,
          directory,
          toDirectory: directory,
        });
      } catch (error) {
        await remove(temporary).catch(() => {});
        throw error;
      }
    },
  };
}

/** A browser puts a file over another in one step: there is no moment without either. */
async function putWhole(place: { path: string; directory: Directory }, data: string) {
  await Filesystem.writeFile({ ...place, data });
  // A full browser takes the file back after the plugin has said that it is written.
  if ((await Filesystem.readFile(place)).data !== data) throw new Error('QuotaExceeded');
}

async function makeFolder(path: string, directory: Directory) {
  if (!(await exists({ path, directory }))) await Filesystem.mkdir({ path, directory, recursive: true });
}

const exists = (place: { path: string; directory: Directory }) =>
  Filesystem.stat(place).then(
    () => true,
    () => false,
  );

export async function fetchBytes(address: string): Promise<Uint8Array<ArrayBuffer>> {
  const response = await fetch(address);
  if (!response.ok) throw new Error(`File not readable (${response.status})`);
  return new Uint8Array(await response.arrayBuffer());
}
