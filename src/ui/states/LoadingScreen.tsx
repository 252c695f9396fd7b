import { Center } from '../primitives/Center';
import { Spinner } from '../primitives/Spinner';
import { AppBackground } from '../theme/AppBackground';

/** A screen of which nothing is known yet. */
export const LoadingScreen = () => (
  <AppBackground>
    <Center>
      <Spinner />
    </Center>
  </AppBackground>
);
