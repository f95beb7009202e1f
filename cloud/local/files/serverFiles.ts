import type { Files, StoredFile } from '#cloud/functions/cloud';
import type { FileStore } from '#cloud/local/files/fileStore';
import type { FileRecord } from '#cloud/local/files/fileTable';

class FileMissing extends Error {
  readonly code = 404;
}

/** The file store as functions use it, past the access rules. Links lead to `address`, the server's own. */
export function serverFiles(store: FileStore, address: string): Files {
  async function opened(record: FileRecord) {
    const handle = await store.open(record);
    if (!handle) throw new FileMissing(`The file ${record.name} was removed.`);
    return handle;
  }

  function storedFile(name: string, found?: FileRecord): StoredFile {
    function existing(): FileRecord {
      const record = store.get(name);
      if (!record) throw new FileMissing(`There is no file ${name}.`);
      return record;
    }

    return {
      name,
      metadata: found
        ? {
            size: found.size,
            contentType: found.headers.contentType,
            timeCreated: new Date(found.createdAt).toISOString(),
            metadata: found.metadata,
          }
        : {},
      exists: async () => [store.get(name) !== undefined],
      async download() {
        const handle = await opened(existing());
        try {
          return [await handle.readFile()];
        } finally {
          await handle.close();
        }
      },
      async *createReadStream() {
        yield* (await opened(existing())).createReadStream();
      },
      async save(content, { contentType, metadata }) {
        await store.put(name, typeof content === 'string' ? Buffer.from(content) : content, {
          headers: { contentType },
          metadata: metadata?.metadata ?? {},
        });
      },
      async delete({ ignoreNotFound } = { ignoreNotFound: false }) {
        if (!ignoreNotFound || store.get(name)) await store.remove(existing());
      },
      async getSignedUrl({ expires }) {
        const token = store.link(name, expires.getTime());
        return [`${address}/v0/b/files/o/${encodeURIComponent(name)}?alt=media&token=${token}`];
      },
    };
  }

  return {
    file: (path) => storedFile(path),
    getFiles: async ({ prefix }) => [store.below(prefix).map((record) => storedFile(record.name, record))],
    async deleteFiles({ prefix }) {
      for (const record of store.below(prefix)) await store.remove(record);
    },
  };
}
