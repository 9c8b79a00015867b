import { Component, type ReactNode } from 'react';
import { processError } from '#/services/diagnostics/crashReport';

interface Props {
  /** The route of the screen around the children, or another name for them. */
  screen: string;
  children: ReactNode;
  /** Drawn when the children throw. */
  instead: (tryAgain: () => void) => ReactNode;
  onCaught?: (error: unknown) => void;
}

/** Catches errors of its children, so that the rest of the app keeps working. */
export class Fence extends Component<Props, { isBroken: boolean }> {
  override state = { isBroken: false };

  static getDerivedStateFromError = () => ({ isBroken: true });

  override componentDidCatch(error: unknown) {
    processError(error, '页面异常', { screen: this.props.screen });
    this.props.onCaught?.(error);
  }

  override render() {
    return this.state.isBroken ? this.props.instead(() => this.setState({ isBroken: false })) : this.props.children;
  }
}
