import { hasOwnPlugin, ownPlugin } from '#/platform/ownPlugin';

interface PickedContact {
  name: string;
  /** The chosen number, or the contact's first; as the phone keeps it. */
  phone: string;
}

/** Chromium on Android has it; its type isn't in the standard library yet. */
interface ContactsManager {
  select(properties: ('name' | 'tel')[]): Promise<{ name?: string[]; tel?: string[] }[]>;
}
const browserContacts = () => (navigator as { contacts?: ContactsManager }).contacts;

export const canPickContact = () => hasOwnPlugin() || browserContacts() !== undefined;

/** Opens the phone's contacts; undefined when the person chose nobody. Fails where they can't be opened. */
export async function pickContact(): Promise<PickedContact | undefined> {
  if (hasOwnPlugin()) {
    const { ad = '', numara } = await ownPlugin.numaraSec();
    return numara === undefined ? undefined : { name: ad, phone: numara };
  }
  const [contact] = await browserContacts()!.select(['name', 'tel']);
  return contact && { name: contact.name?.[0] ?? '', phone: contact.tel?.[0] ?? '' };
}
