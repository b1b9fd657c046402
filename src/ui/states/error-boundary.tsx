/*
 * Catches an error thrown while the children are drawn, keeps it in state and draws a fallback
 * until it is reset. React first asks for the new state, then reports the error for logging.
 */
import { Component, type ComponentType, type ErrorInfo, type ReactNode } from 'react'
import { dlog } from '@/lib/log'
import { ErrorFallback, type FallbackProps } from './error-fallback'

export { ErrorFallback, RootErrorFallback } from './error-fallback'

type ErrorBoundaryProps = {
  children?: ReactNode
  FallbackComponent?: ComponentType<FallbackProps>
  onError?: (error: Error, componentStack: string) => void
}

/** Shows a fallback in place of a part of the screen that failed while it was drawn. */
export class ErrorBoundary extends Component<ErrorBoundaryProps, { error: Error | null }> {
  state: { error: Error | null } = { error: null }

  static getDerivedStateFromError(error: Error) {
    return { error }
  }

  /**
   * The log gets only the first 300 characters of the component stack, while onError receives all
   * of it, or an empty string if React gives none.
   */
  componentDidCatch(error: Error, { componentStack }: ErrorInfo) {
    const stack = componentStack ?? ''
    dlog('ERROR_BOUNDARY_CAUGHT', {
      name: error.name,
      msg: error.message,
      stack: stack.slice(0, 300),
    })
    console.error('[ERROR_BOUNDARY_CAUGHT]', error.name, error.message)
    this.props.onError?.(error, stack)
  }

  /**
   * An arrow function, so it keeps its `this` when the fallback calls it. If the children fail
   * again, the fallback returns.
   */
  resetError = () => this.setState({ error: null })

  render() {
    const { FallbackComponent = ErrorFallback, children } = this.props
    const { error } = this.state
    return error ? <FallbackComponent error={error} resetError={this.resetError} /> : children
  }
}
