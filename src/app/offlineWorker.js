// Runs beside the page in a browser, so that the application opens without a connection. It knows the built
// files and nothing else: what the cloud is asked never passes through here. The build fills in the constants.
const version = '%VERSION%';
/** The address and text of each small script and style. */
const smallFiles = '%SMALL%';
const files = '%FILES%';

self.addEventListener('install', (event) => {
  self.skipWaiting();
  const forget = async (error) => {
    // Half a version would take the place of the one before, which pages that are still open need.
    await caches.delete(version);
    throw error;
  };
  event.waitUntil(keepFiles().catch(forget));
});

/**
 * Two at a time: without HTTP/2 a browser has six lines to a server, and all files at once kept the page's first records
 * waiting for half a minute.
 */
async function keepFiles() {
  const cache = await caches.open(version);
  await keepSmallFiles(cache);
  const left = [...files];
  const keepOn = async () => {
    while (left.length > 0) await cache.add(left.shift());
  };
  await Promise.all([keepOn(), keepOn()]);
}

/** Fails like `cache.add`: a version that lacks a page is none. */
async function keepSmallFiles(cache) {
  const answer = await fetch(smallFiles);
  if (!answer.ok) throw new TypeError(`${smallFiles}: ${answer.status}`);
  const keep = ([address, text]) => {
    const type = address.endsWith('.css') ? 'text/css' : 'text/javascript';
    return cache.put(address, new Response(text, { headers: { 'Content-Type': `${type}; charset=utf-8` } }));
  };
  await Promise.all(Object.entries(await answer.json()).map(keep));
}

self.addEventListener('activate', (event) => {
  // Whoever opened the application for the first time may go down into a cellar a minute later.
  event.waitUntil(self.clients.claim());
  // A page that is still open may ask for files of the version before.
  const clean = async () => {
    const versions = await caches.keys();
    await Promise.all(versions.slice(0, -2).map((old) => caches.delete(old)));
  };
  event.waitUntil(clean());
});

self.addEventListener('fetch', (event) => {
  const { request } = event;
  const { origin, pathname } = new URL(request.url);
  const isBuiltFile = files.includes(pathname) || pathname.startsWith('/assets/');
  if (request.method !== 'GET' || origin !== location.origin || !isBuiltFile) return;
  // A phone in a cellar opens what it has, and an update the next time. Beside the server there is no bad line,
  // and whoever has just started a new version wants to see it.
  const isFetchedFirst = request.mode === 'navigate' && location.hostname === '127.0.0.1';
  const answer = async () =>
    (isFetchedFirst && (await fetch(request).catch(() => undefined))) ||
    (await (await caches.open(version)).match(pathname)) ||
    (await caches.match(pathname)) ||
    fetch(request);
  event.respondWith(answer());
});
