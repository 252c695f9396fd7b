import { observer } from 'mobx-react-lite';
import { useEffect, type ReactElement, type ReactNode } from 'react';
import { errorHandler } from '#/base/errorHandler';
import type { FragmentProps } from '#/data/fragments/Fragment';
import type { FragmentsState } from '#/data/fragments/fragmentsState';
import { ErrorArea } from '../frames/ErrorArea';
import { AnimatedContent, type AnimationValues } from './AnimatedContent';
import { FullScreenLoadingOverlay } from './FullScreenLoadingOverlay';
import { LoadingArea } from './LoadingArea';

interface PresenterProps {
  /** Says in error reports whose data failed. */
  debugName: string;
  /** The caller's verdict that the data is empty. */
  showEmptyArea?: boolean;
  emptyArea?: ReactElement;
  children?: ReactNode;
}

interface FragmentPresenterProps extends PresenterProps {
  /** A store's fragment, to which the presenter subscribes, or a state made from one. */
  state: FragmentProps<unknown>;
}

/** Reports each error once. */
function useErrorReport(error: Error | undefined, debugName: string): void {
  useEffect(() => {
    if (error) errorHandler(error, debugName);
    // eslint-disable-next-line react-hooks/exhaustive-deps
  }, [error]);
}

/** Shows its loading area at every load, a reload too. */
export const FragmentStatePresenter = observer(function FragmentStatePresenter({
  debugName,
  state,
  loadingArea = <LoadingArea />,
  showEmptyArea,
  emptyArea,
  children,
}: PresenterProps & { state: FragmentsState<unknown>; loadingArea?: ReactElement }) {
  const { error, loading, uninitialized, hasData } = state;
  useErrorReport(error, debugName);
  if (error && !hasData) return <ErrorArea error={error} />;
  if (loading || uninitialized) return loadingArea;
  return (hasData && !showEmptyArea) || !emptyArea ? children : emptyArea;
});

/** What a store's one fragment asks to be shown. Data that is there stays during a reload, and after a failed one. */
function present({ state, showEmptyArea, emptyArea }: FragmentPresenterProps) {
  const { data, error, loading, uninitialized } = state;
  const hasData = data !== undefined && data !== null;
  return {
    error,
    failure: hasData ? undefined : error,
    isLoading: Boolean(loading || uninitialized) && !hasData,
    showContent: (hasData && !showEmptyArea) || !emptyArea,
  };
}

export const FragmentStorePresenter = observer(function FragmentStorePresenter(
  props: FragmentPresenterProps,
) {
  const { error, failure, isLoading, showContent } = present(props);
  useErrorReport(error, props.debugName);
  if (failure) return <ErrorArea error={failure} />;
  if (isLoading) return <LoadingArea />;
  return showContent ? props.children : props.emptyArea;
});

/** Moves between content and empty area, and fades its spinner over them. */
export const AnimatedFragmentStorePresenter = observer(function AnimatedFragmentStorePresenter(
  props: FragmentPresenterProps & { contentAnimationOutValue?: AnimationValues },
) {
  const { error, failure, isLoading, showContent } = present(props);
  useErrorReport(error, props.debugName);
  if (failure) return <ErrorArea error={failure} />;
  return (
    <>
      {!isLoading && (
        <AnimatedContent
          showContent={showContent}
          emptyArea={props.emptyArea}
          contentAnimationOutValue={props.contentAnimationOutValue}
        >
          {props.children}
        </AnimatedContent>
      )}
      <FullScreenLoadingOverlay visible={isLoading} style={{ backgroundColor: 'transparent' }} />
    </>
  );
});
