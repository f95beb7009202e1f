import { networkInterfaces } from 'node:os';

/**
 * Where people open the server, this machine's own address first. A server that listens everywhere has no
 * address by itself: "0.0.0.0" opens on no phone.
 */
export function addressesOf(url: string): string[] {
  const everywhere = /0\.0\.0\.0|\[::\]/;
  if (!everywhere.test(url)) return [url];
  const others = Object.values(networkInterfaces())
    .flatMap((addresses) => addresses ?? [])
    .filter(({ family, internal }) => family === 'IPv4' && !internal);
  return ['127.0.0.1', ...others.map(({ address }) => address)].map((name) => url.replace(everywhere, name));
}
