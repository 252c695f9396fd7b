import { preventAutoHideAsync } from 'expo-splash-screen';
import './main';

jest.mock('expo-splash-screen', () => ({ preventAutoHideAsync: jest.fn() }));
// As on a phone, where nothing that the app imports has run before its first view.
jest.mock('./App', () => ({}));

test('the boot splash is asked to stay from launch on', () => {
  expect(preventAutoHideAsync).toHaveBeenCalled();
});
