import type { ComponentType } from 'react';

/** A page by name: its code is fetched when it is opened. `Result` is what it closes with. */
export interface Page<Props, Result> {
  load(): Promise<ComponentType<Props>>;
  besidePanel: boolean;
  /** Never there; it only ties the result's type to the page. */
  result?: Result;
}

interface PageOptions {
  /**
   * On a wide screen, opened from a home, the page leaves the side panel in view. For quotes with their editors,
   * and for what the business's menu and the notices lead to; everything else covers the window.
   */
  besidePanel?: boolean;
}

export function page<Props = object, Result = void>(
  load: () => Promise<ComponentType<Props>>,
  { besidePanel = false }: PageOptions = {},
): Page<Props, Result> {
  let code: Promise<ComponentType<Props>> | undefined;
  return {
    besidePanel,
    load() {
      code ??= load().catch((error) => {
        code = undefined;
        throw error;
      });
      return code;
    },
  };
}
