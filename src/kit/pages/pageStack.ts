import type { ComponentType } from 'react';
import { dismissActionMessage } from '#/kit/dialogs/showSnackMessage';
import type { Page } from '#/kit/pages/page';
import { sharedValue } from '#/kit/sharedValue';

/** Keeps a page from being left politely: by the back button, Escape or the arrow in its header. */
export interface LeaveGuard {
  holds(): boolean;
  /** Somebody wanted to leave and couldn't: the place to ask or to explain. A promise lasts until that is answered. */
  refused(): unknown;
}

export interface OpenView {
  id: number;
  besidePanel: boolean;
  /** A page comes with code to load, a dialog with its component. */
  page?: Page<object, unknown>;
  Dialog?: ComponentType<{ close: (result?: unknown) => void }>;
  props: object;
  guards: Set<LeaveGuard>;
  /** What its guard asked when somebody last wanted to leave it. */
  question?: OpenView;
  finish(result: unknown): void;
}

/** Everything that is open over the home, the topmost last. */
export const openViews = sharedValue<readonly OpenView[]>([]);

/** What holds the home itself, which has no layer of its own. */
export const homeGuards = new Set<LeaveGuard>();

/** Set while a home with a side panel is on screen. */
export const panelIsThere = sharedValue(false);

/** Leads to the home's first page. Set while another one of its menu is shown. */
export const wayToFirstPage = sharedValue<(() => void) | undefined>(undefined);

/** Opens a page and gives its result: undefined when it was left with "back". */
export function pushScreen<Result>(page: Page<object, Result>): Promise<Result | undefined>;
export function pushScreen<Props extends object, Result>(
  page: Page<Props, Result>,
  props: Props,
): Promise<Result | undefined>;
export function pushScreen(page: Page<object, unknown>, props: object = {}): Promise<unknown> {
  const open = openViews.get();
  // A page opened from one beside the panel stays there; nothing slips under what covers the window.
  const besidePanel =
    panelIsThere.get() && open.every((view) => view.besidePanel) && (page.besidePanel || open.length > 0);
  return show({ page, props, besidePanel });
}

/** Opens a page in the place of the topmost one, which closes without a result. */
export function replaceScreen<Result>(page: Page<object, Result>): Promise<Result | undefined>;
export function replaceScreen<Props extends object, Result>(
  page: Page<Props, Result>,
  props: Props,
): Promise<Result | undefined>;
export function replaceScreen(page: Page<object, unknown>, props: object = {}): Promise<unknown> {
  const replaced = openViews.get().findLast((view) => view.page);
  if (!replaced) return pushScreen(page, props);
  const result = show({ page, props, besidePanel: replaced.besidePanel }, replaced);
  replaced.finish(undefined);
  return result;
}

/**
 * Opens a dialog or sheet and gives its result: undefined when it was left with "back" or a tap outside.
 * The component gets `close` beside its own properties and shows a `DialogFrame` or `SheetFrame`.
 */
export function openDialog<Props, Result>(
  Dialog: ComponentType<Props & { close: (result?: Result) => void }>,
  props: Omit<NoInfer<Props>, 'close'>,
): Promise<Result | undefined> {
  const view = { Dialog: Dialog as OpenView['Dialog'], props, besidePanel: false };
  return show(view) as Promise<Result | undefined>;
}

let lastId = 0;

function show(view: Pick<OpenView, 'page' | 'Dialog' | 'props' | 'besidePanel'>, insteadOf?: OpenView) {
  if (view.page) dismissActionMessage();
  return new Promise<unknown>((finish) => {
    lastId += 1;
    const opened: OpenView = { ...view, id: lastId, guards: new Set(), finish };
    const shown = openViews.get();
    openViews.set(
      insteadOf ? shown.map((other) => (other === insteadOf ? opened : other)) : [...shown, opened],
    );
  });
}

export function isOpen(view: OpenView): boolean {
  return openViews.get().includes(view);
}

/** Closes at once and asks nobody, as after saving. */
export function closeView(view: OpenView, result?: unknown) {
  if (!isOpen(view)) return;
  dismissActionMessage();
  // Asked while it was being saved, whether to leave without saving: that is answered now.
  const { question } = view;
  openViews.set(openViews.get().filter((other) => other !== view && other !== question));
  view.finish(result);
  question?.finish(undefined);
}

/** Closes unless something holds it back, which then asks or explains: gives what `refused` gave. */
export function leaveView(view: OpenView): unknown {
  const guard = [...view.guards].findLast((candidate) => candidate.holds());
  if (!guard) return closeView(view);
  const open = openViews.get();
  const answered = guard.refused();
  view.question = openViews.get().find((other) => !open.includes(other));
  return answered;
}

/** What the back button does. False when only the home is left. */
export function leaveTopmost(): boolean {
  const top = openViews.get().at(-1);
  if (top) leaveView(top);
  return top !== undefined;
}

const allGuards = () =>
  [homeGuards, ...openViews.get().map(({ guards }) => guards)].flatMap((one) => [...one]);

export const hasUnsavedWork = () => allGuards().some((guard) => guard.holds());

/** For leaving the application, and for signing out. True when unsaved work holds the person back, which then asks. */
export function isHeldBack(): boolean {
  const guard = allGuards().findLast((candidate) => candidate.holds());
  guard?.refused();
  return guard !== undefined;
}

/** Closes what covers the home, down to a page that holds unsaved work. Pages beside the panel stay. */
export function backToHome() {
  closeDownTo((view) => !view.besidePanel);
}

/** For what opens by itself: closes the pages beside the panel, down to one with unsaved work. */
export function closePagesBesidePanel() {
  closeDownTo((view) => view.besidePanel);
}

/** For choosing another menu entry: goes on at once, or when unsaved work has asked and wasn't stayed with. */
export async function leavePagesBesidePanel(goOn: () => void): Promise<void> {
  closePagesBesidePanel();
  const held = openViews.get().at(-1);
  if (!held) return goOn();
  await leaveView(held);
  if (!isOpen(held)) await leavePagesBesidePanel(goOn);
}

function closeDownTo(belongs: (view: OpenView) => boolean) {
  for (const view of openViews.get().filter(belongs).reverse()) {
    if ([...view.guards].some((guard) => guard.holds())) return;
    closeView(view);
  }
}

/** When the home itself goes, as after signing out, so does everything over it. */
export function dropAllViews() {
  const dropped = openViews.get();
  openViews.set([]);
  for (const view of dropped) view.finish(undefined);
}
