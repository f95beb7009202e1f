import { type UnzipFileInfo, unzipSync } from 'fflate';
import { forEachXmlEvent, localName, type XmlAttributes } from '#/kit/xlsx/forEachXmlEvent';
import { brokenFile } from '#/kit/xlsx/ImportFileError';

/** A list of 5.000 customers unpacks to two or three megabytes. */
const mostUnpacked = 200 * 2 ** 20;

/** The parts of an .xlsx file, unpacked one by one as they are asked for. */
export class Workbook {
  private readonly names: string[] = [];
  private unpacked = 0;

  constructor(private readonly file: Uint8Array) {
    this.unpack(({ name }) => {
      this.names.push(name);
      return false;
    });
  }

  part(name: string): Uint8Array | undefined {
    return this.unpack((entry) => {
      if (entry.name !== name) return false;
      this.unpacked += entry.originalSize;
      if (this.unpacked > mostUnpacked) throw brokenFile();
      return true;
    })[name];
  }

  /** Of the sheet that stands first in the program; without a readable table of contents, by name. */
  firstSheet(): Uint8Array | undefined {
    const named = this.nameOfFirstSheet();
    const name = named ?? this.names.filter((one) => /^xl\/worksheets\/.*\.xml$/s.test(one)).sort()[0];
    return name === undefined ? undefined : this.part(name);
  }

  private nameOfFirstSheet(): string | undefined {
    const contents = this.part('xl/workbook.xml');
    const relations = this.part('xl/_rels/workbook.xml.rels');
    if (!contents || !relations) return undefined;
    try {
      const sheet = firstElement(contents, 'sheet') ?? {};
      const id = Object.entries(sheet).find(([key]) => localName(key) === 'id')?.[1];
      if (id === undefined) return undefined;
      const target = firstElement(relations, 'Relationship', ({ Id }) => Id === id)?.Target;
      return target?.startsWith('/') ? target.slice(1) : target && `xl/${target}`;
    } catch {
      return undefined;
    }
  }

  private unpack(filter: (entry: UnzipFileInfo) => boolean) {
    try {
      return unzipSync(this.file, { filter });
    } catch {
      throw brokenFile();
    }
  }
}

function firstElement(
  xml: Uint8Array,
  name: string,
  fits: (attributes: XmlAttributes) => boolean = () => true,
): XmlAttributes | undefined {
  let found: XmlAttributes | undefined;
  forEachXmlEvent(xml, {
    open(opened, attributes) {
      if (!found && opened === name && fits(attributes)) found = attributes;
    },
  });
  return found;
}
