/*
 * Covers the filling of placeholders and the lookup of texts by key, including the case with no
 * table installed.
 */
import enUs from './tables/en-us.json';
import { __, __skip, __todo, clearTranslations, replace, setTranslations } from './translate';

// The table is module state and one test clears it, so each test installs it anew.
beforeEach(() => setTranslations(enUs, false));

// Text is filled in a single pass: "%b%" put in for "%a%" isn't looked at again, and "$&" has no
// special meaning.
test.each([
  ['a value is literal', '%name% won', { '%name%': '$& \\ $1' }, '$& \\ $1 won'],
  ['every occurrence is filled', '%a%, %a%', { '%a%': 'x' }, 'x, x'],
  ['a value that looks like a placeholder stays', '%a% and %b%', { '%a%': '%b%', '%b%': 'c' }, '%b% and c'],
  ['an unnamed placeholder stays', '%a% %b%', { '%b%': 'x' }, '%a% x'],
])('%s', (_behaviour, text, replacements, expected) => {
  expect(replace(text, replacements)).toBe(expected);
});

test('a key gives its text, and the key itself while no table is installed', () => {
  const name = { '%playerID%': 'Juno' };
  expect(__('TOVAK-MOBILE_FTUE_WELCOME-HEADER', name)).toBe('Welcome, Juno');
  clearTranslations();
  expect(__('TOVAK-MOBILE_FTUE_WELCOME-HEADER', name)).toBe('TOVAK-MOBILE_FTUE_WELCOME-HEADER');
});

test('literals are never looked up', () => {
  expect(__skip('TODAY')).toBe('TODAY');
  expect(__todo('TODAY')).toBe('TODAY');
});
