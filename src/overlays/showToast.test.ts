/*
 * Raises toasts through the helpers and reads back what the toast state holds. The tests pin down
 * how content and kind decide layout and duration, which texts an error falls back to, and how the
 * queue treats repeated and closed toasts.
 */
import { Icons } from '#/base/icons';
import english from '#/i18n/tables/en-us.json';
import { setTranslations } from '#/i18n/translate';
import { Tolva } from '#/state';
import { showErrorToast, showFeedbackToast, showSuccessToast } from './showToast';
import { currentToastState, toastQueueState, toastState, ToastType } from './toastQueue';

const cta = { title: 'Undo', action: () => {} };

// Only a feedback toast with nothing but a title and an icon is simple here; the action raises the
// time from 3000 to 4000 ms.
test.each([
  ['a title alone is one line', showFeedbackToast, {}, { isSimple: true, timeoutMs: 3000 }],
  ['a message takes two lines', showFeedbackToast, { message: 'm' }, { isSimple: false, timeoutMs: 3000 }],
  ['an action gets more time', showSuccessToast, { cta }, { isSimple: false, timeoutMs: 4000 }],
  ['an error is never small', showErrorToast, {}, { isSimple: false, timeoutMs: 3000 }],
])('%s', (_, show, content, expected) => {
  const tolva = new Tolva();
  show(tolva, { title: 't', icon: Icons.Star, ...content });
  expect(tolva.get(currentToastState)).toMatchObject(expected);
});

test('an error without content tells it in general words', () => {
  // The fallback texts come from the translation table, so it has to be loaded before the toast is
  // raised.
  setTranslations(english, false);
  const tolva = new Tolva();
  showErrorToast(tolva);
  expect(tolva.get(currentToastState)?.content).toEqual({
    title: 'We hit a snag',
    message: 'We ran into an unexpected error. Try again later.',
    icon: Icons.Warning,
    type: ToastType.Error,
  });
});

test('an error that comes again takes the place of its first report', () => {
  const tolva = new Tolva();
  // The second `lost` replaces the first, `other` queues behind it, and the last `lost` drops the
  // earlier one and joins the end.
  for (const title of ['lost', 'lost', 'other', 'lost']) showErrorToast(tolva, { title });
  expect(tolva.get(toastQueueState).map(({ content }) => content.title)).toEqual(['other', 'lost']);
});

test('toasts show in the order in which they were raised; a late close finds nothing', () => {
  const tolva = new Tolva();
  // Taken off its object, so `closeToast` has to work without a receiver.
  const { closeToast } = tolva.get(toastState);
  showErrorToast(tolva, { title: 'first' });
  showErrorToast(tolva, { title: 'second' });
  closeToast(1);
  // Id 1 is gone by now, and the toast that moved up keeps its own id, so it stays.
  closeToast(1);
  expect(tolva.get(toastQueueState).map(({ content }) => content.title)).toEqual(['second']);
});
