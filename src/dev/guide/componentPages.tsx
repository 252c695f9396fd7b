/*
 * Renders the shared controls with made-up data, one exported component for each page. The
 * components take no props and keep no state of their own, so a page list can render them as they
 * are. Where a set of names or sizes exists as an object, the page walks its values, and a new
 * entry shows up without a change here. Handlers mostly do nothing or log; the haptics and sheet
 * samples call the real functions.
 */
import { View } from 'react-native';
import { Icons } from '#/base/icons';
import { ToolTipType } from '#/device/AppConfigState';
import { ProductId } from '#/device/productIds';
import { __ } from '#/i18n/translate';
import { developmentServerUrl } from '#/platform/developmentServer';
import { HapticFeedbackType, triggerHaptic } from '#/platform/haptics';
import { useShowFirstPartyFriendsSheet } from '#/screens/friends/console/firstPartySheets';
import { NotificationsListItem } from '#/screens/notifications/NotificationsListItem';
import { Animation, Animations } from '#/ui/animations/Animation';
import { InfoChip } from '#/ui/badges/InfoChip';
import { AccordionContent, AccordionItem, AccordionTrigger } from '#/ui/controls/Accordion';
import { Button } from '#/ui/controls/Button';
import { ButtonSize, ButtonVariant } from '#/ui/controls/buttonVocabulary';
import { InputField } from '#/ui/controls/InputField';
import { Icon } from '#/ui/icons/Icon';
import { IconSize } from '#/ui/icons/IconSize';
import { Headline } from '#/ui/primitives/Headline';
import { Spinner } from '#/ui/primitives/Spinner';
import { HStack, VStack } from '#/ui/primitives/Stack';
import { Text } from '#/ui/primitives/Text';
import { MenuOption } from '#/ui/rows/MenuOption';
import { CoreColor } from '#/ui/theme/colors';
import { DimensionSpace, TextSize } from '#/ui/theme/scales';
import { DismissibleToolTip, ToolTip } from '#/ui/tooltips/ToolTip';
import { Section } from './Section';

/**
 * Stands in where a control wants a handler but the sample has nothing to do.
 */
const doNothing = () => {};

/**
 * One inner list for each item, one string for each paragraph. The strings serve as React keys, so
 * they must differ within an item.
 */
const accordions = [
  ['This is the content of item 1 with some more text to make it a bit longer and see how it looks.'],
  [
    'This is the content of item 2 with other text to see how it looks when opened.',
    'Adding even more text here to see how it handles larger content inside the accordion item.',
  ],
  ['This is the content of item 3'],
];

/**
 * Only the item at index 0 starts open, so both states can be seen at once. The index is a sound
 * key here because the list is constant and never reordered; the label adds 1 to it, so the first
 * item reads "item 1".
 */
export const Accordions = () => (
  <VStack style={{ marginTop: DimensionSpace.Larger }}>
    {accordions.map((texts, index) => (
      <AccordionItem key={index} openByDefault={index === 0}>
        <AccordionTrigger>
          <Text bold>{`Click to toggle item ${index + 1}`}</Text>
        </AccordionTrigger>
        <AccordionContent>
          {texts.map((text) => (
            <Text key={text} size={TextSize.Size2} color={CoreColor.TextIconShade}>
              {text}
            </Text>
          ))}
        </AccordionContent>
      </AccordionItem>
    ))}
  </VStack>
);

/**
 * Every value of Animations is rendered at the same time, with the name serving as both key and
 * prop.
 */
export const AnimationSamples = () => (
  <Section>
    <HStack wrap>
      {Object.values(Animations).map((name) => (
        <Animation key={name} name={name} />
      ))}
    </HStack>
  </Section>
);

/**
 * One button for each feedback type except None, which would give nothing to feel. The buttons'
 * own feedback is set to None, so that a press gives only the sample from triggerHaptic and not a
 * second one mixed into it. The label is the type's value followed by "ms".
 */
export const Haptics = () => (
  <Section>
    <HStack wrap>
      {Object.values(HapticFeedbackType)
        .filter((type) => type !== HapticFeedbackType.None)
        .map((type) => (
          <Button
            key={type}
            isInline
            size={ButtonSize.Small}
            variant={ButtonVariant.Secondary}
            hapticFeedback={HapticFeedbackType.None}
            label={`${type}ms`}
            onPress={() => triggerHaptic(type)}
          />
        ))}
    </HStack>
  </Section>
);

/**
 * Each entry is spread into the Icon props of one row. The size is also the key of the row, so no
 * two entries may share one. The first two give no color and leave it to Icon.
 */
const iconRows = [
  { size: IconSize.Max },
  { size: IconSize.Large },
  { size: IconSize.Medium, color: CoreColor.TextColorAccent },
  { size: IconSize.Small, color: CoreColor.Primary },
];

/**
 * Renders the full icon set once for each entry of iconRows, so the number of icons mounted is the
 * size of the set times the number of rows.
 */
export const IconSamples = () => (
  <Section title="Icons Gigantic>Large>Medium>Small">
    {iconRows.map((look) => (
      <HStack key={look.size} wrap>
        {Object.values(Icons).map((name) => (
          <Icon key={name} name={name} {...look} />
        ))}
      </HStack>
    ))}
  </Section>
);

/**
 * Long enough to run over several lines on a phone, which gives autoGrow something to grow for.
 */
const longText =
  'Looking for two more players tonight. We start at eight, play three or four rounds and nobody minds a lost match. Bring a friend if you like, and a headset if you have one.';

const logText = (text: string) => console.log('Got text', text);

/**
 * The first field is always handed longText as its value, and logText only logs, so typing never
 * changes what this page passes in. The other two get no value and start with their placeholders.
 */
export const Inputs = () => (
  <Section>
    <InputField autoGrow placeholder="Player Search" value={longText} onChangeText={logText} />
    <InputField icon={Icons.Orvel} placeholder="Player Search" onChangeText={logText} />
    <InputField rounded autoGrow icon={Icons.Pen} placeholder="Type your message..." onChangeText={logText} />
  </Section>
);

export const Loaders = () => (
  <Section>
    <Spinner size="small" />
    <Spinner size="large" />
  </Section>
);

/**
 * Three separate passes, so that headlines, plain texts and bold texts each stand together in
 * order of size. The same sizes can serve as keys three times because React compares keys only
 * within one array.
 */
export const Texts = () => (
  <Section>
    {Object.values(TextSize).map((size) => (
      <Headline key={size} size={size}>{`Headline ${size}`}</Headline>
    ))}
    {Object.values(TextSize).map((size) => (
      <Text key={size} size={size}>{`Text ${size}`}</Text>
    ))}
    {Object.values(TextSize).map((size) => (
      <Text key={size} bold size={size}>{`TextBold ${size}`}</Text>
    ))}
  </Section>
);

/**
 * The two rows differ by the icon, which shows how a title sits with and without one.
 */
export const Menus = () => (
  <View style={{ backgroundColor: '#000' }}>
    <MenuOption title="Menu 1" onPress={doNothing} />
    <MenuOption title="Menu 2" icon={Icons.Star} onPress={doNothing} />
  </View>
);

/**
 * Both kinds of tooltip get the same texts, so only their look and behaviour differ. The
 * dismissible one also needs a ToolTipType.
 */
export function Tooltips() {
  // Translated inside the component, so the lookup happens at each render and not once when the
  // module loads.
  const texts = {
    title: __('TOVAK-MOBILE_CHAT_QUICK-MESSAGE_BANNER_TITLE'),
    description: __('TOVAK-MOBILE_CHAT_QUICK-MESSAGE_BANNER_BODY'),
  };
  return (
    <Section>
      <DismissibleToolTip type={ToolTipType.ChatNonFriends} {...texts} />
      <ToolTip icon={Icons.Info} {...texts} />
    </Section>
  );
}

/**
 * Read once when the module loads, so the sample's timestamp stays the same however often the page
 * renders.
 */
const now = Date.now();

/**
 * The texts are overlong on purpose, to show where title and description are cut. The badge, both
 * buttons and the product image are all filled in, so the row appears at its fullest.
 */
export const NotificationItems = () => (
  <Section>
    <InfoChip icon={Icons.Check} label="Checked" />
    <NotificationsListItem
      isUnread
      avatar={<Icon name={Icons.Inbox} />}
      title={{
        link: 'JunoMarsh',
        textAfterLink: " sent you a party invite - but this is a long text so it's truncated somewhere",
        onPress: doNothing,
      }}
      description="Active invites can be accepted in-game - but this is also a really long text, so I will be truncated after three lines."
      infoChip={{ icon: Icons.Notification, label: 'New' }}
      primaryButton={{ label: 'Accept', onPress: doNothing }}
      secondaryButton={{ label: 'Dismiss', onPress: doNothing }}
      timestamp={now - 180}
      productImageUri={{ uri: `${developmentServerUrl}/logos/${ProductId.Glacen26}.png` }}
    />
  </Section>
);

/**
 * The hook is called while rendering, as hooks must be, and what it returns becomes the press
 * handler. Moving the call into an arrow function would break the rules of hooks.
 */
export const Sheets = () => (
  <Button label="Show first party friends sheet" onPress={useShowFirstPartyFriendsSheet()} />
);
