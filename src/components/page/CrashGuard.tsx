import { Component, type ReactNode } from 'react';

import { log } from '../../platform/log';
import { ErrorState } from './PageState';
import { Screen } from './Screen';
import { ScreenHeader } from './ScreenHeader';

interface Props {
  children: ReactNode;
  /** Whether there is a way back from here. */
  back?: boolean;
  /** For what is no page: it goes, and this clears up after it. */
  onBreak?: () => void;
}

/** Keeps the app standing when one of its screens breaks while it is drawn, and lets the user try it again. */
export class CrashGuard extends Component<Props, { broken: boolean }> {
  static getDerivedStateFromError = () => ({ broken: true });

  override state = { broken: false };

  override componentDidCatch(error: unknown): void {
    log.warn('[App] 页面出错:', error);
    this.props.onBreak?.();
  }

  override render(): ReactNode {
    if (!this.state.broken) return this.props.children;
    if (this.props.onBreak) return null;
    return (
      <Screen scroll={false} header={this.props.back && <ScreenHeader />}>
        <ErrorState title="页面出错了" message="请重试，或稍后再来" onRetry={() => this.setState({ broken: false })} />
      </Screen>
    );
  }
}
