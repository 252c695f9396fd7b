import {
  createNavigatorFactory,
  type DefaultNavigatorOptions,
  type EventMapBase,
  type NavigationProp,
  type ParamListBase,
  type StackNavigationState,
  StackRouter,
  type StackRouterOptions,
  useNavigationBuilder,
  useTheme,
} from '@react-navigation/native';
import { type ReactNode, useEffect, useEffectEvent, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { onBackKey } from './backKey';
import { returnFocus } from './focus.web';

type State = StackNavigationState<ParamListBase>;
type StackProps = DefaultNavigatorOptions<
  ParamListBase,
  string | undefined,
  State,
  object,
  EventMapBase,
  NavigationProp<ParamListBase>
> &
  StackRouterOptions;

/** Shows the last screen and keeps those below it. The library's own stack brings a header that no screen here has. */
function Stack(props: StackProps) {
  const { state, descriptors, navigation, render } = useNavigationBuilder(StackRouter, props);
  const { colors } = useTheme();
  const goBack = useEffectEvent(() => {
    if (state.index === 0) return false;
    navigation.goBack();
    return true;
  });
  // As a phone does by itself, when no screen has a way back of its own.
  useEffect(() => onBackKey(() => goBack()), []);
  return render(
    <View style={styles.stack}>
      {state.routes.map(({ key }, index) => {
        const isFocused = index === state.index;
        return (
          <Screen key={key} isFocused={isFocused} color={colors.background}>
            {descriptors[key]?.render()}
          </Screen>
        );
      })}
    </View>,
  );
}

/** Gives the keyboard's focus, on return, back to what had it before another screen came. */
function Screen({ isFocused, color, children }: { isFocused: boolean; color: string; children: ReactNode }) {
  const holder = useRef<Element>(null);
  useEffect(() => {
    if (isFocused && document.activeElement === document.body) returnFocus(holder.current);
  }, [isFocused]);
  return (
    <View
      aria-hidden={!isFocused}
      onFocus={({ target }) => (holder.current = target as unknown as Element)}
      style={[styles.screen, { backgroundColor: color }, !isFocused && styles.covered]}
    >
      {children}
    </View>
  );
}

export const createStackNavigator = createNavigatorFactory(Stack);

const styles = StyleSheet.create({
  stack: { flex: 1 },
  screen: StyleSheet.absoluteFill,
  covered: { display: 'none' },
});
