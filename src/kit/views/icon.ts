import type { ComponentType, SVGProps } from 'react';

/** An icon as `~icons/ic/…` gives it. Whoever shows it sets its size. */
export type Icon = ComponentType<Omit<SVGProps<SVGSVGElement>, 'ref'>>;
