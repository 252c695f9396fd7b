/*
 * Draws one toast in one of two layouts, a full card or a single line, both set in the same
 * pressable frame. The frame reports telemetry, runs the call to action and asks to be closed
 * through onClose. Nothing here keeps time or visibility: the owner of the queue entry decides
 * when a toast goes. The type of the toast picks one colour, used for the border and for the
 * ground behind the icon.
 */
import { useMemo, type ReactNode } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import type { Icons } from '#/base/icons';
import { ToastType, type ToastContent } from '#/overlays/toastQueue';
import { useTolva } from '#/state';
import { useTelemetryImpression } from '#/telemetry/impressions';
import { triggerTelemetryMessage } from '#/telemetry/messages';
import { getCurrentTelemetryScreen } from '#/telemetry/pageViews';
import { useVeskClient } from '#/telemetry/veskClientState';
import { Pressable } from '../controls/Pressable';
import { useNoticedPress } from '../hooks/useNoticedPress';
import { Icon } from '../icons/Icon';
import { IconSize } from '../icons/IconSize';
import { HStack, VStack } from '../primitives/Stack';
import { Text } from '../primitives/Text';
import { TestIdToasts } from '../testIds';
import { CoreColor } from '../theme/colors';
import { CoreBorderRadius, DimensionSpace, TextSize } from '../theme/scales';
import { useTheme } from '../theme/useTheme';

/**
 * A full Record makes the compiler ask for a colour when ToastType gains a member. The values are
 * keys into the theme's coreColors, so the shade is looked up at drawing time.
 */
const typeColors: Readonly<Record<ToastType, CoreColor>> = {
  [ToastType.Feedback]: CoreColor.Primary,
  [ToastType.Error]: CoreColor.Red600,
  [ToastType.Success]: CoreColor.Green700,
};

interface ToastProps {
  content: ToastContent;
  onClose: () => void;
}

/**
 * In a row 300 wide the text column claims 210, its 70%. The title of the call to action stands
 * beside it if it fits in the other 90 less the gap, and wraps below otherwise.
 */
export function Toast({ content, onClose }: ToastProps) {
  const { title, message, icon, cta, type } = content;
  return (
    <BaseToast content={content} onClose={onClose} style={styles.full}>
      <HStack>
        <ToastIcon icon={icon} size={IconSize.Large} type={type} />
        <HStack wrap gap={DimensionSpace.Smaller} style={styles.texts}>
          <ToastText title={title} message={message} style={styles.text} />
          {cta?.title ? (
            <Text bold size={TextSize.Size3} color={CoreColor.FoundationDark}>
              {cta.title}
            </Text>
          ) : null}
        </HStack>
      </HStack>
    </BaseToast>
  );
}

/** One line, as wide as its text. */
export function ToastSimple({ content, onClose }: ToastProps) {
  // Message and cta title are not drawn here, but the frame gets the whole content, so a press
  // still runs the call to action.
  return (
    <BaseToast content={content} onClose={onClose} style={styles.simple}>
      <HStack gap={DimensionSpace.Smaller}>
        <ToastIcon icon={content.icon} size={IconSize.Medium} type={content.type} />
        <ToastText title={content.title} />
      </HStack>
    </BaseToast>
  );
}

/** A tap runs the call to action, if there is one, and closes the toast. */
function BaseToast({
  content,
  onClose,
  style,
  children,
}: ToastProps & { style: StyleProp<ViewStyle>; children: ReactNode }) {
  const { cta, telemetryId, type } = content;
  const { coreColors } = useTheme().theme;
  const tolva = useTolva();
  const veskClient = useVeskClient();
  // Without a telemetryId nothing is reported, neither impression nor press. The memo keeps one
  // object between renders and fixes the screen when it is built, so a later press names the same
  // screen as the impression.
  const telemetry = useMemo(
    () =>
      telemetryId
        ? { pg_id: getCurrentTelemetryScreen(tolva), msg_id: telemetryId, destination_name: telemetryId }
        : undefined,
    [tolva, telemetryId],
  );
  // Called with undefined too, since a hook must not be skipped between renders.
  useTelemetryImpression(telemetry);

  const press = useNoticedPress(true, () => {
    // Reported before the action runs, so whatever the action changes cannot hold the report back.
    // The action is not awaited: the toast closes at once even if it starts longer work.
    if (cta && telemetry) triggerTelemetryMessage(veskClient, { ...telemetry, option: cta.telemetryOption });
    cta?.action();
    onClose();
  });
  return (
    <Pressable testID={TestIdToasts.element} accessibilityRole="alert" onPress={press}>
      <View
        style={[
          styles.frame,
          {
            backgroundColor: coreColors[CoreColor.FoundationLight],
            borderColor: coreColors[typeColors[type]],
          },
          style,
        ]}
      >
        {children}
      </View>
    </Pressable>
  );
}

function ToastIcon({ icon, size, type }: { icon: Icons; size: IconSize; type: ToastType }) {
  const { coreColors } = useTheme().theme;
  return (
    <View style={[styles.icon, { backgroundColor: coreColors[typeColors[type]] }]}>
      <Icon center name={icon} size={size} color={CoreColor.TextIconOnPrimary} />
    </View>
  );
}

/**
 * The style is only given by the full layout. An empty message counts as none and leaves the title
 * alone.
 */
function ToastText({ title, message, style }: { title: string; message?: string; style?: ViewStyle }) {
  return (
    <VStack gap={0} style={style}>
      <Text bold size={TextSize.Size3} color={CoreColor.FoundationDark}>
        {title}
      </Text>
      {message ? (
        <Text size={TextSize.Size3} color={CoreColor.FoundationDark}>
          {message}
        </Text>
      ) : null}
    </VStack>
  );
}

const styles = StyleSheet.create({
  frame: { zIndex: 1, borderWidth: 1, borderRadius: CoreBorderRadius.Medium },
  full: { padding: DimensionSpace.Medium },
  simple: {
    alignSelf: 'center',
    // A phone would let a text that wraps widen it by the icon's room.
    maxWidth: '100%',
    padding: DimensionSpace.Smaller,
    paddingEnd: DimensionSpace.Small,
  },
  texts: { flex: 1 },
  // What there is to do stands beside it, or below where that would leave it too narrow.
  text: { flexGrow: 1, flexBasis: '70%' },
  icon: { padding: DimensionSpace.Smallest, borderRadius: 100 },
});
