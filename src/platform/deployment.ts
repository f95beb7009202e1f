/** What a deployment sets, at build time (`VITE_…`). Without settings: the local cloud that serves this page. */
const setting = (name: string, otherwise = ''): string => import.meta.env[`VITE_${name}`] || otherwise;

/** A name without "@" signs in as name@loginDomain; the server forms the same address. */
export const loginDomain = setting('LOGIN_DOMAIN', 'giris.ortafel.example');
/** The hosted cloud needs a domain of its own: the local one's is the same for everybody. */
export const namesLoginDomain = setting('LOGIN_DOMAIN') !== '';

export const cloudProject = {
  apiKey: setting('API_KEY', 'yerel'),
  appId: setting('APP_ID', 'yerel'),
  messagingSenderId: setting('SENDER_ID', '0'),
  projectId: setting('PROJECT_ID', 'ortafel'),
  storageBucket: setting('STORAGE_BUCKET', 'ortafel'),
};

export const isHosted = setting('API_KEY') !== '';

/** The address of the local cloud, "" for the hosted one. */
export const localCloud = (): string => (isHosted ? '' : setting('LOCAL_CLOUD', globalThis.location?.origin));

export const functionsRegion = 'europe-west3';

/**
 * Where this application and the pages for customers open: `webAddress('/m/KEY')`. Every link that leaves the house
 * is made here. Unless a deployment names the address, it is the one by which this phone reaches the server.
 */
export const webAddress = (path = ''): string =>
  (setting('WEB_ADDRESS') || localCloud() || globalThis.location?.origin || '').replace(/\/+$/, '') + path;

/** The way in for others; "" while this browser runs on the server's own machine, whose address opens nowhere else. */
export const browserAddress = (): string =>
  /^https?:\/\/(127\.0\.0\.1|localhost)(:\d+)?$/.test(webAddress()) ? '' : webAddress();

/** Where phones get the application; "" while a deployment has no such page. */
export const downloadPage = () => setting('DOWNLOAD_PAGE');
/** The web site for those who sell and manage accounts. */
export const managementAddress = setting('MANAGEMENT_ADDRESS', 'https://yonetim.ortafel.example');
/** Digits only; "" until a deployment names one. The cloud's settings may name a newer one. */
export const supportPhone = setting('SUPPORT_PHONE');
