import { Component, type ReactNode } from 'react';

interface PageFailureProps {
  onRetry?: () => void;
  /** What stands there instead, with a way to try again. */
  instead: (retry: () => void) => ReactNode;
  children: ReactNode;
}

/** A page whose code can't be fetched, or that breaks, leaves the rest of the application alone. */
export class PageFailure extends Component<PageFailureProps, { failed: boolean }> {
  override state = { failed: false };

  static getDerivedStateFromError() {
    return { failed: true };
  }

  override componentDidCatch(error: unknown) {
    console.error('Sayfa açılamadı:', error);
  }

  retry = () => {
    this.props.onRetry?.();
    this.setState({ failed: false });
  };

  override render() {
    return this.state.failed ? this.props.instead(this.retry) : this.props.children;
  }
}
