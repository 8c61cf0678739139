import { Component, type ReactNode } from 'react';

import { log } from '../../platform/log';
import { ErrorState } from './PageState';
import { Screen } from './Screen';
import { ScreenHeader } from './ScreenHeader';

interface Props {
  children: ReactNode;
  /** Whether the error page has a back button. */
  hasBackButton?: boolean;
  /** For components that aren't a page: after a crash, they disappear, and this callback cleans up. */
  onCrash?: () => void;
}

/** Shows an error page with a retry button if a screen crashes while rendering. The rest of the app keeps running. */
export class ErrorBoundary extends Component<Props, { broken: boolean }> {
  static getDerivedStateFromError = () => ({ broken: true });

  override state = { broken: false };

  override componentDidCatch(error: unknown): void {
    log.warn('[App] 页面出错:', error);
    this.props.onCrash?.();
  }

  override render(): ReactNode {
    if (!this.state.broken) return this.props.children;
    if (this.props.onCrash) return null;
    return (
      <Screen scroll={false} header={this.props.hasBackButton && <ScreenHeader />}>
        <ErrorState title="页面出错了" message="请重试，或稍后再来" onRetry={() => this.setState({ broken: false })} />
      </Screen>
    );
  }
}
