import { type UnzipFileInfo, unzipSync } from 'fflate';
import { forEachXmlEvent, localName, type XmlAttributes } from '#/kit/xlsx/forEachXmlEvent';
import { brokenFile } from '#/kit/xlsx/ImportFileError';

/** A list of 5.000 customers unpacks to two or three megabytes. */
const mostUnpacked = 200 * 2 ** 20;
/** To look for values in: a tiny file may name a hundred thousand. */
const mostSheets = 100;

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

  /** The first that people see and that isn't empty. */
  firstSheet(): Uint8Array | undefined {
    let first: Uint8Array | undefined;
    for (const name of this.sheets()) {
      const sheet = this.part(name);
      if (sheet && holdsValue(sheet)) return sheet;
      first ??= sheet;
    }
    return first;
  }

  countFilledSheets(): number {
    const sheets = this.sheets();
    if (sheets.length < 2) return sheets.length;
    return sheets.filter((name) => {
      try {
        const sheet = this.part(name);
        return sheet && holdsValue(sheet);
      } catch {
        // What is too large to look at isn't empty.
        return true;
      }
    }).length;
  }

  /** As they stand in the program, without the hidden ones; without a readable table of contents, by name. */
  private sheets(): string[] {
    const sheets =
      this.listedSheets() ?? this.names.filter((one) => /^xl\/worksheets\/.*\.xml$/s.test(one)).sort();
    return sheets.slice(0, mostSheets);
  }

  private listedSheets(): string[] | undefined {
    const contents = this.part('xl/workbook.xml');
    const relations = this.part('xl/_rels/workbook.xml.rels');
    if (!contents || !relations) return undefined;
    try {
      const targets = new Map(elements(relations, 'Relationship').map(({ Id, Target }) => [Id, Target]));
      const listed = elements(contents, 'sheet')
        .filter(({ state = 'visible' }) => state === 'visible')
        .flatMap((sheet) => {
          const id = Object.entries(sheet).find(([key]) => localName(key) === 'id')?.[1];
          const target = targets.get(id);
          return target === undefined ? [] : [target.startsWith('/') ? target.slice(1) : `xl/${target}`];
        });
      return listed.length > 0 ? listed : undefined;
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

const piece = 1 << 20;

/** Workbooks begin with empty sheets, and coloured cells hold nothing. */
function holdsValue(sheet: Uint8Array): boolean {
  for (let start = 0; start < sheet.length; start += piece) {
    // What begins at the end of a piece is found, too.
    const text = new TextDecoder().decode(sheet.subarray(start, start + piece + 100));
    if (/<(\w+:)?(v|t)( [^<>]*)?>\s*[^<\s]/.test(text)) return true;
  }
  return false;
}

function elements(xml: Uint8Array, name: string): XmlAttributes[] {
  const found: XmlAttributes[] = [];
  forEachXmlEvent(xml, {
    open(opened, attributes) {
      if (opened === name) found.push(attributes);
    },
  });
  return found;
}
