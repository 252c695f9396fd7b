/*
 * Renders the welcome page with made-up user data and checks which name its title ends with. The
 * page's frame is replaced by a stub that records the title it is given, and the test reads the
 * newest record.
 */
import { render } from '@testing-library/react-native';
import english from '#/i18n/tables/en-us.json';
import { PlayerNetworkId } from '#/data/playerIdentity';
import { UserContext } from '#/data/user/userState';
import { setTranslations } from '#/i18n/translate';
import { WelcomeScreen } from './WelcomeScreen';

/**
 * Jest lifts the mock below above the imports and lets its factory use an outer variable only if
 * the name begins with "mock".
 */
const mockTitles: string[] = [];
jest.mock('./OnboardingScreen', () => ({
  OnboardingScreen: ({ title }: { title: string }) => {
    mockTitles.push(title);
    return null;
  },
}));

beforeAll(() => setTranslations(english, false));

test.each([
  ['their own persona', [{ playerNetworkId: PlayerNetworkId.Orvel, displayName: 'JunoMarsh' }], 'JunoMarsh'],
  ['the sign-in while there is no player card', [], 'Juno'],
])('a player is greeted by the name of %s', (_case, personas, name) => {
  const data = { personas, personaInfo: { displayName: 'Juno' } };
  render(
    <UserContext value={{ data } as never}>
      <WelcomeScreen />
    </UserContext>,
  );
  expect(mockTitles.pop()).toMatch(new RegExp(`${name}$`));
});
