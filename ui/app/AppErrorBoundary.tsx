import { Component, type ErrorInfo, type ReactNode } from 'react';
import { markCrash } from '#ui/drawing/files/crashMark.ts';
import { flushSession, shortly } from '#ui/drawing/files/session.ts';
import { CrashScreen } from './CrashScreen.tsx';
import { reportError } from './errorReporting.ts';

interface State {
  crash: { error: unknown } | null;
}

/** Shows the crash screen once drawing the screens has failed. Only a reload of the page leads out of it. */
export class AppErrorBoundary extends Component<{ children: ReactNode }, State> {
  override state: State = { crash: null };

  static getDerivedStateFromError(error: unknown): State {
    return { crash: { error } };
  }

  override componentDidCatch(error: unknown, { componentStack }: ErrorInfo): void {
    markCrash();
    reportError(error, componentStack ?? '');
  }

  /** The page's next load restores the drawing as it is now. */
  reload = async (): Promise<void> => {
    await shortly(flushSession());
    location.reload();
  };

  override render(): ReactNode {
    const { crash } = this.state;
    return crash ? <CrashScreen error={crash.error} reload={this.reload} /> : this.props.children;
  }
}
