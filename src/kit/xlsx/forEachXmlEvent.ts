import { SaxesParser } from 'saxes';

export type XmlAttributes = Readonly<Record<string, string>>;

interface XmlEvents {
  open?(name: string, attributes: XmlAttributes): void;
  close?(name: string): void;
  text?(text: string): void;
}

const chunk = 1 << 20;

/**
 * Goes through a document piece by piece: the sheet of a long list never stands in memory as a tree. Elements come without
 * their prefix: some programs write "x:row".
 */
export function forEachXmlEvent(xml: Uint8Array, { open, close, text }: XmlEvents): void {
  const parser = new SaxesParser<{ xmlns: false; position: false }>({ xmlns: false, position: false });
  if (open) parser.on('opentag', (tag) => open(localName(tag.name), tag.attributes));
  if (close) parser.on('closetag', (tag) => close(localName(tag.name)));
  if (text) {
    parser.on('text', text);
    parser.on('cdata', text);
  }
  const decoder = new TextDecoder();
  for (let start = 0; start < xml.length; start += chunk) {
    parser.write(decoder.decode(xml.subarray(start, start + chunk), { stream: true }));
  }
  parser.write(decoder.decode()).close();
}

/** "id" of "r:id". */
export const localName = (name: string) => name.slice(name.indexOf(':') + 1);
