import { createContext, type ReactNode, use } from 'react';

interface HomeAdditions {
  /** At the top right of a page's header, where no side panel has it: the bell. */
  headerAccessory?: ReactNode;
  /** Above everything else on a person's first page. */
  welcome?: ReactNode;
}

/** What a home puts into the pages of its menu, which know nothing of it. */
export const HomeAdditionsContext = createContext<HomeAdditions>({});

export const HeaderAccessory = () => use(HomeAdditionsContext).headerAccessory;
export const HomeWelcome = () => use(HomeAdditionsContext).welcome;
