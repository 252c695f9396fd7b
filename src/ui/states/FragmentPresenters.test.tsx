/*
 * Puts a real store's fragment into one state per table row, renders FragmentStorePresenter with
 * it and checks which of two texts appears.
 */
import { render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';
import { FinalError, type FragmentProps } from '#/data/fragments/Fragment';
import { SingletonFragmentStore } from '#/data/fragments/SingletonFragmentStore';
import { Tolva } from '#/state';
import { FragmentStorePresenter } from './FragmentPresenters';

// Drawn as nothing, so a failed first load is expected to show neither text.
jest.mock('../frames/ErrorArea', () => ({ ErrorArea: () => null }));
jest.mock('#/base/errorHandler', () => ({ errorHandler: jest.fn() }));

const error = new FinalError('offline');

// Each row holds a name, the fragment's props, the caller's verdict on emptiness and the one text
// expected, or undefined for none.
test.each<[string, FragmentProps<string[]>, boolean, string | undefined]>([
  ['first load', { loading: true }, false, undefined],
  ['reload', { loading: true, data: ['Ann'] }, false, 'content'],
  ['failed load', { error }, false, undefined],
  ['failed reload', { error, data: ['Ann'] }, false, 'content'],
  ['data that the caller calls empty', { data: [] }, true, 'empty'],
])('%s', (_, props, showEmptyArea, shown) => {
  const store = new SingletonFragmentStore<string[]>(new Tolva());
  store.get().update(props);
  render(
    <FragmentStorePresenter
      debugName="Test"
      state={store.get()}
      showEmptyArea={showEmptyArea}
      emptyArea={<Text>empty</Text>}
    >
      <Text>content</Text>
    </FragmentStorePresenter>,
  );
  // Looks for both texts, so a row also fails when the wrong one shows beside the right one.
  const visible = ['content', 'empty'].filter((text) => screen.queryByText(text));
  expect(visible).toEqual(shown ? [shown] : []);
});
