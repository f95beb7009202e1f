import { Field, type RecordOf, record, text } from '#/model/record';

const build = new Field((stored) =>
  Number.isInteger(stored) && (stored as number) >= 1 ? (stored as number) : 0,
);

/** Which releases of the application may still be used; kept by its maker. */
export const versionRecord = record({
  minBuild: build,
  latestBuild: build,
  mesaj: new Field((stored, now, document) =>
    text.read(stored, now, document).replace(/\s+/g, ' ').trim().slice(0, 300),
  ),
});
export type VersionRecord = RecordOf<typeof versionRecord>;
