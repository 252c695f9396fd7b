/*
 * Tests that a puzzle's page is shown again after it failed to load. A mock stands in for WebFrame
 * and keeps its latest props in mockFrame, through which the test reports failures and sees
 * whether a frame was rendered.
 */
import { act, render } from '@testing-library/react-native';
import type { WebFrameProps } from '#/platform/webFrame';
import { Tolva, TolvaRoot } from '#/state';
import { GameSessionWebView } from './GameSessionWebView';

let mockFrame: WebFrameProps | undefined;
jest.mock('#/platform/webFrame', () => ({
  WebFrame: (props: WebFrameProps) => {
    mockFrame = props;
    return null;
  },
}));

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test('a page that could not be loaded is loaded again', () => {
  const play = {
    onStartOrResumeTimer: jest.fn(),
    onGameCompleted: jest.fn(),
    onShowResults: jest.fn(),
  };
  render(
    <TolvaRoot tolva={new Tolva()}>
      <GameSessionWebView isPaused={false} puzzle={{ type: 'x', date: '' } as never} {...play} />
    </TolvaRoot>,
  );
  for (let failures = 0; failures < 2; failures += 1) {
    const failed = mockFrame;
    // Cleared so that only a new render can set it; the old props would otherwise hide a missing
    // retry.
    mockFrame = undefined;
    act(() => failed?.onFailure());
    expect(mockFrame).toBeUndefined();
    act(() => jest.advanceTimersByTime(10_000));
    expect(mockFrame).toBeDefined();
  }
});
