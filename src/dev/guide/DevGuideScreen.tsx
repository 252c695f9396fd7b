/*
 * Serves as both index and page viewer on a single route. When the screen param matches an entry
 * of devGuidePages, that entry's component is rendered with its own frame props; otherwise the
 * entries are listed, and pressing one opens this route again with its params.
 */
import { StackActions, useNavigation } from '@react-navigation/native';
import { ScreenName } from '#/base/routeNames';
import type { ScreenProps } from '#/overlays/routeParams';
import { SubScreen } from '#/ui/frames/SubScreen';
import { ContentRow } from '#/ui/rows/ContentRow';
import { devGuidePages } from './devGuidePages';

/** The catalogue of the UI kit: the list of its pages, or one of them. */
export function DevGuideScreen({ route }: ScreenProps<ScreenName.DevGuide>) {
  const navigation = useNavigation();
  const { screen, screenProps } = route.params ?? {};
  // Missing params and an unknown name both find nothing and fall back to the list.
  const page = devGuidePages.find((candidate) => candidate.screen === screen);
  if (page) {
    const Page = page.component;
    return (
      <SubScreen name={ScreenName.DevGuide} title={page.screen} {...screenProps}>
        <Page />
      </SubScreen>
    );
  }
  // The target is the route already on display, so it is pushed as a new entry on the stack; going
  // back then returns to the list.
  return (
    <SubScreen name={ScreenName.DevGuide} title="DevGuide">
      {devGuidePages.map((listed) => (
        <ContentRow
          key={listed.screen}
          title={listed.screen}
          onPress={() =>
            navigation.dispatch(
              StackActions.push(ScreenName.DevGuide, {
                screen: listed.screen,
                screenProps: listed.screenProps,
              }),
            )
          }
        />
      ))}
    </SubScreen>
  );
}
