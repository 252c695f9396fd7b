/*
 * Checks that a photo whose cropping ends late reaches onCrop only if the dialog was neither
 * cancelled nor unmounted meanwhile.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Tolva, TolvaRoot } from '#/state';
import { TestIdButtons } from '#/ui/testIds';
import { AvatarCropper } from './AvatarCropper';

/**
 * Lets the test decide when cropping ends. The name must begin with mock, or Jest refuses its use
 * in the hoisted factory.
 */
let mockFinish: (base64: string) => void;
jest.mock('#/platform/cropPhoto', () => ({
  cropPhoto: () => new Promise<string>((resolve) => (mockFinish = resolve)),
}));

const press = (testID: string) => fireEvent.press(screen.getByTestId(testID));

test.each([
  ['is handed on', () => {}, ['picture']],
  ['is dropped when the person cancels meanwhile', () => press(TestIdButtons.cancelRequestCTA), []],
  ['is dropped when the dialog goes with its user', () => screen.unmount(), []],
])('a photo that takes long to crop %s', async (_, meanwhile, expected) => {
  const cropped: string[] = [];
  render(
    <TolvaRoot tolva={new Tolva()}>
      <AvatarCropper photo={{ uri: '', width: 9, height: 9 }} onCrop={(base64) => cropped.push(base64)} />
    </TolvaRoot>,
  );
  press(TestIdButtons.confirm);
  meanwhile();
  // Awaiting act lets the code behind the promise run before the expectation.
  await act(() => Promise.resolve(mockFinish('picture')));
  expect(cropped).toEqual(expected);
});
