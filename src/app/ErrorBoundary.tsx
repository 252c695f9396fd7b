/*
 * Swaps a subtree that threw for a fallback and reports the error. React calls
 * getDerivedStateFromError first, whose state makes render choose the fallback, and
 * componentDidCatch afterwards.
 */
import { Component, type PropsWithChildren, type ReactNode } from 'react';
import { toError } from '#/base/toError';

interface ErrorBoundaryProps {
  onError: (error: Error) => void;
  fallback: (error: Error) => ReactNode;
}

/** Catches what is thrown while anything below it is rendered. */
export class ErrorBoundary extends Component<PropsWithChildren<ErrorBoundaryProps>, { error?: Error }> {
  override state: { error?: Error } = {};

  static getDerivedStateFromError(thrown: unknown) {
    // Anything can be thrown, even undefined, which render would take for no error.
    return { error: toError(thrown) };
  }

  override componentDidCatch(error: Error): void {
    this.props.onError(error);
  }

  override render(): ReactNode {
    const { error } = this.state;
    return error ? this.props.fallback(error) : this.props.children;
  }
}
