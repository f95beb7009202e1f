import { App } from '@capacitor/app';
import { Capacitor } from '@capacitor/core';

/** Answers whether it had something to close. */
type BackHandler = () => boolean;

const handlers: BackHandler[] = [];
let listening = false;

/** Asks `handler` when somebody goes back; the handler added last is asked first. Returns what ends that. */
export function onBack(handler: BackHandler): () => void {
  handlers.push(handler);
  if (!listening) {
    listening = true;
    if (Capacitor.isNativePlatform()) listenToPhone();
    else listenToBrowser();
  }
  return () => void handlers.splice(handlers.indexOf(handler), 1);
}

function goBack(): boolean {
  return [...handlers].reverse().some((handler) => handler());
}

function listenToPhone() {
  App.addListener('backButton', () => {
    if (!goBack()) void App.minimizeApp();
  });
}

/** One spare entry in the browser's history turns "back" into an event, without an address for every page. */
function listenToBrowser() {
  const isSpare = () => history.state?.spare === true;

  // Browsers skip entries made before the person has touched the page. Whoever went back too often and stayed has
  // used it up, and needs another.
  function addSpareEntry() {
    if (!isSpare()) history.pushState({ spare: true }, '');
  }
  window.addEventListener('click', addSpareEntry, { capture: true });
  window.addEventListener('keydown', addSpareEntry, { capture: true });

  window.addEventListener('popstate', () => {
    if (isSpare()) return;
    if (goBack()) history.forward();
    else history.back();
  });
}
