import type { FileStore } from '#cloud/local/files/fileStore';

const largestPage = 1000;

/** Names below a prefix; those that go on after the delimiter are told as one folder. */
export function listFiles(store: FileStore, bucket: string, asked: URLSearchParams) {
  const prefix = asked.get('prefix') ?? '';
  const delimiter = asked.get('delimiter') || undefined;
  const after = asked.get('pageToken') ?? '';
  const size = Math.min(Number(asked.get('maxResults')) || largestPage, largestPage);

  const entryOf = (name: string) => {
    const end = delimiter ? name.indexOf(delimiter, prefix.length) : -1;
    return end < 0 ? name : name.slice(0, end + 1);
  };
  const names = store.below(prefix).map((record) => record.name);
  const entries = [...new Set(names.map(entryOf))].filter((entry) => entry > after);
  const page = entries.slice(0, size);
  const isFolder = (entry: string) => delimiter !== undefined && entry.endsWith(delimiter);
  return {
    prefixes: page.filter(isFolder),
    items: page.filter((entry) => !isFolder(entry)).map((name) => ({ name, bucket })),
    ...(entries.length > size && { nextPageToken: page.at(-1) }),
  };
}
