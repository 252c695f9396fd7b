import { Center } from '../primitives/Center';
import { Spinner } from '../primitives/Spinner';
import { TestIdContainers } from '../testIds';
import { AppBackground } from '../theme/AppBackground';
import { AfterAWhile } from './AfterAWhile';

/** A screen of which nothing is known yet. */
export const LoadingScreen = () => (
  <AppBackground>
    <Center testID={TestIdContainers.loadingScreen}>
      <AfterAWhile>
        <Spinner />
      </AfterAWhile>
    </Center>
  </AppBackground>
);
