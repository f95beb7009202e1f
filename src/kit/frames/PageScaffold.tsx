import Button from '@mui/material/Button';
import type { ReactNode } from 'react';
import { FloatingAction } from '#/kit/frames/FloatingAction';
import { PageHeroHeader, type PageHeroHeaderProps } from '#/kit/frames/PageHeroHeader';
import { PageWidthBox } from '#/kit/frames/PageWidthBox';
import { useIsWideLayout } from '#/kit/useIsWideLayout';
import type { Icon } from '#/kit/views/icon';
import styles from './PageScaffold.module.css';

/** The greatest widths: lists and forms, boards and wide tables. */
export const pageWidths = { liste: 880, pano: 1180 };

/** What a page is mostly opened for. Without `onPressed`, for want of a right, it isn't shown. */
interface PageAction {
  label: string;
  icon: Icon;
  onPressed?: () => void;
}

interface PageScaffoldProps extends Omit<PageHeroHeaderProps, 'actions' | 'maxWidth'> {
  widthClass?: keyof typeof pageWidths;
  action?: PageAction;
  /** Buttons in the header, before the page's action. */
  extraActions?: ReactNode;
  /** False for a body that minds its own width and edges, such as a long list. */
  framed?: boolean;
  children: ReactNode;
}

/** Lists, boards and detail pages: header and body scroll as one. */
export function PageScaffold(scaffold: PageScaffoldProps) {
  const { widthClass = 'liste', action, extraActions, framed = true, children, ...header } = scaffold;
  const isWide = useIsWideLayout();
  const maxWidth = pageWidths[widthClass];
  const { onPressed } = action ?? {};
  const actionInHeader = action && onPressed && isWide && (
    <Button variant="contained" startIcon={<action.icon />} onClick={onPressed}>
      {action.label}
    </Button>
  );

  return (
    <>
      <PageHeroHeader
        {...header}
        maxWidth={maxWidth}
        actions={
          (extraActions || actionInHeader) && (
            <>
              {extraActions}
              {actionInHeader}
            </>
          )
        }
      />
      {action && onPressed && !isWide && (
        <FloatingAction icon={action.icon} label={action.label} onPressed={onPressed} />
      )}
      {framed ? (
        <div className={styles.body}>
          <PageWidthBox maxWidth={maxWidth}>{children}</PageWidthBox>
        </div>
      ) : (
        children
      )}
    </>
  );
}
