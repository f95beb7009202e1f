import { type ChildProcess, spawn } from 'node:child_process';
import { createServer } from 'node:net';
import { setTimeout as pause } from 'node:timers/promises';
import { onTestFinished } from 'vitest';

/** The driver speaks the protocol that all browsers share, so that nothing but Debian's package is needed. */
type Element = Record<string, string>;

/**
 * A window of the engine that every iPhone has, gone when the test ends. Its pages have no gestures of a finger, and
 * it never ends a page's database, as a sleeping phone does.
 */
export async function openWebKit(url: string, size: { width: number; height: number }): Promise<WebKitPage> {
  const screen = spawn('Xvfb', ['-displayfd', '1', '-screen', '0', '1400x1000x24', '-nolisten', 'tcp']);
  const display = await new Promise<string>((told) =>
    screen.stdout.once('data', (line) => told(`:${line}`.trim())),
  );
  const port = await freePort();
  const driver = spawn('WebKitWebDriver', [`--port=${port}`], {
    env: { ...process.env, DISPLAY: display, TZ: 'Europe/Istanbul' },
    stdio: 'ignore',
  });
  const begin = () =>
    send<{ sessionId: string }>(`http://127.0.0.1:${port}/session`, 'POST', { capabilities: {} });
  const session = await soon(begin, 'the browser starts');
  const page = new WebKitPage(`http://127.0.0.1:${port}/session/${session.sessionId}`);
  onTestFinished(async () => {
    await page.ask('', 'DELETE').catch(() => {});
    await Promise.all([driver, screen].map(ended));
  });
  await page.ask('/window/rect', 'POST', { x: 0, y: 0, ...size });
  await page.ask('/url', 'POST', { url });
  return page;
}

const ended = (child: ChildProcess) =>
  new Promise((resolve) => {
    child.once('exit', resolve);
    child.kill();
  });

const freePort = () =>
  new Promise<number>((found) => {
    const server = createServer().listen(0, '127.0.0.1', () => {
      const { port } = server.address() as { port: number };
      server.close(() => found(port));
    });
  });

async function send<Value>(address: string, method: string, body?: object): Promise<Value> {
  const answer = await fetch(address, { method, body: body && JSON.stringify(body) });
  const { value } = (await answer.json()) as { value: Value & { message?: string } };
  if (!answer.ok) throw new Error(value.message);
  return value;
}

/** Tries until it works, for a minute. */
async function soon<T>(attempt: () => Promise<T>, what: string): Promise<T> {
  const end = Date.now() + 60_000;
  for (;;) {
    try {
      return await attempt();
    } catch (reason) {
      if (Date.now() > end) throw new Error(`Waited in vain: ${what}`, { cause: reason });
    }
    await pause(100);
  }
}

/** What a person sees, the topmost last: a page stands after those that it covers. */
const helpers = `
const seen = (query) => [...document.querySelectorAll(query)].filter((one) =>
  one.getClientRects().length > 0 && getComputedStyle(one).visibility === 'visible' &&
  !one.closest('[inert], [aria-hidden=true]'));
const name = (one) => (one.ariaLabel ?? one.innerText).trim();
const named = (query, wanted) => seen(query).filter((one) => !one.disabled && new RegExp(wanted).test(name(one))).at(-1);
const field = (label) => seen('input, textarea').filter((one) => one.ariaLabel === label ||
  [...one.labels ?? []].some((text) => text.innerText.replace(/[\\s*]+$/, '') === label)).at(-1);`;

export class WebKitPage {
  constructor(private readonly session: string) {}

  ask = <Value>(path: string, method: string, body?: object) =>
    send<Value>(`${this.session}${path}`, method, body);
  run = <Value>(script: string, ...args: unknown[]) =>
    this.ask<Value>('/execute/sync', 'POST', { script: `${helpers} ${script}`, args });
  screenshot = async () => Buffer.from(await this.ask<string>('/screenshot', 'GET'), 'base64');

  text = () => this.run<string>('return document.body.innerText');
  sees = (text: RegExp) =>
    soon(async () => {
      const shown = await this.text();
      if (!text.test(shown)) throw new Error(shown);
    }, `${text}`);

  /** Until the page on top has its title and waits for nothing. */
  isWhole = () =>
    soon(async () => {
      const isWhole = await this.run<boolean>(
        `return seen('h1').length > 0 && seen('[role=progressbar]').length === 0`,
      );
      if (!isWhole) throw new Error(await this.text());
    }, 'the page is there');

  /** By its whole name, or by a part of it. */
  press = (wanted: string | RegExp, within = 'body') =>
    soon(async () => {
      const pattern = typeof wanted === 'string' ? `^${wanted}$` : wanted.source;
      const button = await this.find('named', `${within} :is(button, a, [role=button])`, pattern);
      await this.ask(`${button}/click`, 'POST', {});
    }, `press ${wanted}`);

  type = (label: string, text: string) =>
    soon(async () => {
      const field = await this.find('field', label);
      await this.ask(`${field}/clear`, 'POST', {});
      await this.ask(`${field}/value`, 'POST', { text });
    }, `type into ${label}`);

  /** As a finger signs. */
  draw = (picture: string) =>
    soon(async () => {
      const origin = await this.found('named', '[role=img]', picture);
      const moves = Array.from({ length: 12 }, (_, step) => ({
        ...{ type: 'pointerMove', duration: 20, origin },
        ...{ x: 12 * step - 70, y: 20 * (step % 3) },
      }));
      const actions = [
        moves[0],
        { type: 'pointerDown', button: 0 },
        ...moves,
        { type: 'pointerUp', button: 0 },
      ];
      await this.ask('/actions', 'POST', { actions: [{ type: 'pointer', id: 'finger', actions }] });
    }, `draw on ${picture}`);

  private async found(helper: 'named' | 'field', ...args: string[]): Promise<Element> {
    const element = await this.run<Element | null>(
      `const found = ${helper}(...arguments); found?.scrollIntoView({ block: 'center' }); return found;`,
      ...args,
    );
    if (!element) throw new Error(`not there, but: ${await this.text()}`);
    return element;
  }
  private find = async (...wanted: Parameters<WebKitPage['found']>) =>
    `/element/${Object.values(await this.found(...wanted))[0]}`;
}
