/** From where a device asks. Whoever has one IPv6 address has very many that begin alike. */
export const placeOf = (device: string): string =>
  /^(?!::ffff:).*:/.test(device) ? device.split('::')[0]!.split(':').slice(0, 4).join(':') : device;
