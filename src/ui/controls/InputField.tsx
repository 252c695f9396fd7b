/*
 * Wraps a text input in a framed box with an optional icon, clear button, custom end area and
 * character counter. The text lives in an InputFieldState, either the caller's or one made here,
 * and both typing and clearing pass through one function that also tells the caller. The parts
 * that read the whole text are observers of their own, while the outer component asks only whether
 * the field is empty. In growing mode the input reports its content height, which sets the height
 * of the box and the multiline flag.
 */
import { observer } from 'mobx-react-lite';
import { useCallback, useEffect, useMemo, useState, type ReactElement, type Ref } from 'react';
import {
  StyleSheet,
  TextInput,
  View,
  type StyleProp,
  type TextInputContentSizeChangeEvent,
  type TextInputProps,
  type ViewStyle,
} from 'react-native';
import { Icons } from '#/base/icons';
import { __, isRTL } from '#/i18n/translate';
import { leavesFocus } from '#/platform/focus';
import { getFontScale, scaleText } from '#/platform/fontScale';
import { growingInputStyle } from '#/platform/growingInput';
import { fieldAlignment } from '#/platform/textAlignment';
import { Icon } from '../icons/Icon';
import { IconSize } from '../icons/IconSize';
import { HStack } from '../primitives/Stack';
import { Text } from '../primitives/Text';
import { estimateTextWidth } from '../primitives/textWidth';
import { TestIdButtons } from '../testIds';
import { CoreColor } from '../theme/colors';
import { CoreBorderRadius, CoreFont, DimensionSpace, TextSize } from '../theme/scales';
import type { Theme } from '../theme/themes';
import { useThemeStyles } from '../theme/useTheme';
import { InputFieldState } from './InputFieldState';
import { Pressable } from './Pressable';

const MIN_HEIGHT = 48;
/** Six lines, also for people who read larger text. */
const maxHeight = () => 144 * getFontScale();
/**
 * Serves both as the line height of the text and as the divisor that counts lines, so the two
 * agree. Six lines of 22 plus the 12 of spacing give the 144 above.
 */
const LINE_HEIGHT = 22;
const TEXT_SIZE = 18;
const SMALLEST_HINT_SIZE = 12;

/** Long hints are smaller, so that the field shows them whole. */
function getHintSize(hint = '', width = Infinity): number {
  // The estimate acts as the hint's width at font size 1. At scale 1, a width of 200 and an
  // estimate of 15 give about 13.3; an estimate of 10 gives 20, cut to 18, and one of 25 gives 8,
  // raised to 12. Before the first layout the width is infinite, which yields 18.
  const size = width / (estimateTextWidth(hint) * getFontScale());
  return Math.min(TEXT_SIZE, Math.max(SMALLEST_HINT_SIZE, size));
}

/** The counter shows once fewer characters than this are left. */
const COUNTER_THRESHOLD = 101;

interface Held {
  field: InputFieldState;
}

export interface InputFieldArea {
  hasValue: boolean;
  isMultiline: boolean;
  /**
   * Submits like the keyboard's own key, including the delay and the optional clearing.
   */
  onSubmitAction: () => void;
}

/**
 * The omitted props have replacements here: style goes to the box, onSubmit receives the text
 * itself, and autoGrow decides on several lines.
 */
interface InputFieldProps extends Omit<TextInputProps, 'style' | 'onSubmitEditing' | 'multiline'> {
  ref?: Ref<TextInput>;
  /** Holds the text for a caller who keeps it longer than the field is shown. */
  field?: InputFieldState;
  onSubmit?: (text: string) => void;
  clearOnSubmit?: boolean;
  icon?: Icons;
  rounded?: boolean;
  /** Several lines, in a box as high as they need within limits. */
  autoGrow?: boolean;
  /** Ends the row in place of the clear button. */
  customIconArea?: (area: InputFieldArea) => ReactElement;
  /** Style of the box around the field. */
  style?: StyleProp<ViewStyle>;
}

export const InputField = observer(function InputField({
  field: keptField,
  value,
  defaultValue,
  onChangeText,
  onSubmit,
  clearOnSubmit,
  icon,
  rounded,
  autoGrow,
  maxLength,
  customIconArea,
  style,
  ...inputProps
}: InputFieldProps) {
  const { styles, theme } = useThemeStyles(themedStyles);
  // Made once, on the first render. A later value arrives through the effect below, while a later
  // defaultValue has no effect. With a field from the caller this one stays unused.
  const [ownField] = useState(() => new InputFieldState(value ?? defaultValue ?? ''));
  const field = keptField ?? ownField;
  const [height, setHeight] = useState(MIN_HEIGHT);
  const [isMultiline, setMultiline] = useState(false);
  const [hintWidth, setHintWidth] = useState<number>();

  // Runs when value changes, not on every render, so a caller who keeps passing "one" does not
  // undo what was typed since. It sets the text directly and does not call onChangeText.
  useEffect(() => {
    if (value !== undefined) field.setText(value);
  }, [field, value]);

  const changeText = useCallback(
    (text: string) => {
      // The caller hears of the new text first: a callback that reads the field at this point
      // still finds the old one.
      onChangeText?.(text);
      field.setText(text);
    },
    [field, onChangeText],
  );
  const clear = () => changeText('');
  /** The touch that asks for it ends first, so that sending never competes with its feedback. */
  const submit = useCallback(() => {
    // The text is read when the timer fires, so letters typed between the press and that moment
    // are sent too. Clearing has to come after onSubmit, which would otherwise receive an empty
    // text.
    setTimeout(() => {
      onSubmit?.(field.textUntracked);
      if (clearOnSubmit) changeText('');
    });
  }, [field, onSubmit, clearOnSubmit, changeText]);
  const fitContent = ({ nativeEvent }: TextInputContentSizeChangeEvent) => {
    const contentHeight = nativeEvent.contentSize.height;
    // Adds the vertical spacing, then applies the limits: a content height of 43 gives 55.
    setHeight(Math.min(maxHeight(), Math.max(MIN_HEIGHT, Math.round(contentHeight + DimensionSpace.Small))));
    // Rounds down to whole lines: at scale 1, 43 / 22 counts as one line and 44 / 22 as two.
    setMultiline(Math.floor(contentHeight / (LINE_HEIGHT * getFontScale())) > 1);
  };

  const hasValue = !field.isEmpty;
  // The fitted size applies to the hint alone. From the first character on, the text has its full
  // size.
  const fontSize = hasValue ? TEXT_SIZE : getHintSize(inputProps.placeholder, hintWidth);
  // Keeps the same element until one of its inputs changes. A caller who passes a new function on
  // every render gets a new area each time.
  const iconArea = useMemo(
    () => customIconArea?.({ hasValue, isMultiline, onSubmitAction: submit }),
    [customIconArea, hasValue, isMultiline, submit],
  );
  // The caller's remaining props follow the defaults and can override them, such as autoCorrect or
  // accessibilityLabel. The input's style comes after them. A custom area takes the place of the
  // clear button even when it draws nothing.
  return (
    <>
      <View style={[{ height }, style]}>
        <HStack
          gap={DimensionSpace.None}
          style={[styles.frame, rounded && styles.roundedFrame, icon && styles.frameWithIcon]}
        >
          {icon && <Icon name={icon} size={IconSize.Large} style={styles.icon} />}
          <FieldText
            field={field}
            multiline={Boolean(autoGrow)}
            maxLength={maxLength}
            placeholderTextColor={theme.coreColors[CoreColor.TextIconShade]}
            autoCorrect={false}
            underlineColorAndroid="transparent"
            onChangeText={changeText}
            onSubmitEditing={submit}
            onContentSizeChange={autoGrow ? fitContent : undefined}
            onLayout={({ nativeEvent }) => setHintWidth(nativeEvent.layout.width)}
            accessibilityLabel={inputProps.placeholder}
            {...inputProps}
            style={[
              styles.input,
              { fontSize: scaleText(fontSize) },
              fieldAlignment(isRTL()),
              autoGrow && styles.growingInput,
            ]}
          />
          {hasValue && !customIconArea && (
            <Pressable
              {...leavesFocus}
              activeOpacity={0.2}
              testID={TestIdButtons.clearInput}
              accessibilityRole="button"
              accessibilityLabel={__('TOVAK-MOBILE_NARRATION_INPUT-FIELD_CLEAR')}
              hitSlop={8}
              onPress={clear}
              style={styles.clearButton}
            >
              <View style={styles.clearDisc}>
                <Icon name={Icons.CloseSmall} size={IconSize.Large} color={CoreColor.TextIconDark} />
              </View>
            </Pressable>
          )}
          {iconArea}
        </HStack>
      </View>
      {maxLength ? <CharacterCounter field={field} maxLength={maxLength} /> : null}
    </>
  );
});

/** Typing redraws this alone. */
const FieldText = observer(function FieldText({
  field,
  maxLength,
  onContentSizeChange,
  ...input
}: TextInputProps & Held & { ref?: Ref<TextInput> }) {
  // Reading the text here is what subscribes this component to it. With a limit of 10 and a given
  // text of 14, the input's limit becomes 14: the text stays whole and can be shortened, but not
  // extended.
  const { text } = field;
  // Phones would cut off the end of a longer text that the field is given.
  return (
    <TextInput
      {...input}
      maxLength={maxLength && Math.max(maxLength, text.length)}
      // Another function each time: a browser's field measures a text that nobody typed only when it is given one.
      onContentSizeChange={onContentSizeChange && ((event) => onContentSizeChange(event))}
      value={text}
    />
  );
});

const CharacterCounter = observer(function CharacterCounter({
  field,
  maxLength,
}: Held & { maxLength: number }) {
  const { length } = field.text;
  // Of 1000, 899 characters leave 101 and show nothing, while 900 leave 100 and show the counter.
  // With a limit of 100 or less it is visible from the start.
  if (maxLength - length >= COUNTER_THRESHOLD) return null;
  // Not a test for equality, because a text given by the caller may exceed the limit.
  const isLimitReached = length >= maxLength;
  return (
    <HStack style={counterStyles.row}>
      {isLimitReached && (
        <Text size={TextSize.Size4} color={CoreColor.StatusBusy}>
          {__('TOVAK-MOBILE_CHAT_CHARACTER-LIMIT-REACHED')}
        </Text>
      )}
      <Text
        size={TextSize.Size4}
        color={isLimitReached ? CoreColor.StatusBusy : CoreColor.TextIconLight}
        style={counterStyles.count}
      >
        {`${length}/${maxLength}`}
      </Text>
    </HStack>
  );
});

/**
 * The automatic margin keeps the count at the end of the row when no warning stands before it.
 */
const counterStyles = StyleSheet.create({
  row: {
    justifyContent: 'space-between',
    marginHorizontal: DimensionSpace.Large,
    marginTop: DimensionSpace.Smallest,
  },
  count: { marginStart: 'auto' },
});

/**
 * The frame variants are laid over each other in order: an icon brings its own margin, so its
 * frame drops the padding at the start, even when rounded. The growing input's maximum leaves out
 * the spacing that the box adds, 144 - 12 = 132 at scale 1, so text and box reach their limits
 * together.
 */
const themedStyles = ({ coreColors }: Theme) =>
  StyleSheet.create({
    frame: {
      flex: 1,
      alignItems: 'center',
      paddingHorizontal: DimensionSpace.Smallest,
      borderRadius: CoreBorderRadius.Small,
      borderWidth: 1,
      borderColor: coreColors[CoreColor.TransparentLight300],
      backgroundColor: coreColors[CoreColor.TransparentDark200],
    },
    roundedFrame: {
      borderRadius: CoreBorderRadius.EvenLarger,
      paddingHorizontal: DimensionSpace.Medium,
      paddingEnd: DimensionSpace.Smaller,
    },
    frameWithIcon: { paddingStart: DimensionSpace.None },
    icon: { margin: DimensionSpace.Smaller },
    input: {
      flex: 1,
      // A browser's field is as wide as 20 characters otherwise.
      minWidth: 0,
      padding: 0,
      marginEnd: DimensionSpace.Smaller,
      fontFamily: CoreFont.Regular,
      fontWeight: '400',
      lineHeight: scaleText(LINE_HEIGHT),
      color: coreColors[CoreColor.TextIconLight],
      textAlignVertical: 'center',
      // The frame and the caret show the focus.
      outlineStyle: 'solid',
      outlineWidth: 0,
    },
    growingInput: { maxHeight: maxHeight() - DimensionSpace.Small, ...growingInputStyle },
    clearButton: { paddingVertical: DimensionSpace.Smallest, paddingEnd: DimensionSpace.Smaller },
    clearDisc: { borderRadius: 100, backgroundColor: coreColors[CoreColor.FoundationShade] },
  });
