/*
 * Lets a developer choose the enabled features in a modal opened through modalState. The switches
 * change a local draft of feature ids that starts from the stored config; saving writes the draft
 * and passes that write to restartWhenStored, while closing the modal stores nothing. A feature's
 * status is mapped to a text and a colour, which the rows use and other code can import.
 */
import { observer } from 'mobx-react-lite';
import { useCallback, useState } from 'react';
import { ScrollView, StyleSheet } from 'react-native';
import { useAppLocalConfigState, useIsIntegrationBuild } from '#/device/environment';
import { type FeatureId, type FeatureToggle, featureToggles, Status } from '#/device/featureToggles';
import { __skip } from '#/i18n/translate';
import { modalState } from '#/overlays/modalQueue';
import { type Tolva, useTolva } from '#/state';
import { Button } from '#/ui/controls/Button';
import { Switch } from '#/ui/controls/Switch';
import { BaseModal } from '#/ui/modals/BaseModal';
import { ModalCard } from '#/ui/modals/ModalCard';
import { Headline } from '#/ui/primitives/Headline';
import { HStack, VStack } from '#/ui/primitives/Stack';
import { Text } from '#/ui/primitives/Text';
import { TestIdContainers } from '#/ui/testIds';
import { CoreColor } from '#/ui/theme/colors';
import { DimensionSpace, TextSize } from '#/ui/theme/scales';
import type { Theme } from '#/ui/theme/themes';
import { useThemeStyles } from '#/ui/theme/useTheme';
import { restartWhenStored } from './restartWhenStored';

/**
 * Takes the tolva as an argument instead of calling a hook, so it can also be used outside a
 * component.
 */
export const showFeatureToggleModal = (tolva: Tolva): void =>
  tolva.get(modalState).showModal(() => <FeatureToggleModal />, 'features');

/**
 * The returned function stays the same as long as the tolva does, so it can be passed as a prop or
 * listed as a dependency without changing on each render.
 */
export function useFeatureToggleModal(): () => void {
  const tolva = useTolva();
  return useCallback(() => showFeatureToggleModal(tolva), [tolva]);
}

/**
 * True when each of the others is among the ids, and so also when others is empty. One call proves
 * a subset only, which is why isChanged asks in both directions.
 */
const holdsAll = (ids: readonly FeatureId[], others: readonly FeatureId[]) =>
  others.every((id) => ids.includes(id));

/** Switches features on and off; what is chosen counts after the restart. */
export const FeatureToggleModal = observer(function FeatureToggleModal() {
  const { styles } = useThemeStyles(createStyles);
  const tolva = useTolva();
  const config = useAppLocalConfigState();
  const stored = config.jsConfig.enabledFeatures;
  // The stored list is only the starting value; a later change to the config does not overwrite
  // the draft.
  const [chosen, setChosen] = useState(stored);
  const [isVisible, setVisible] = useState(true);
  // Order is ignored, because switching a feature off and on again moves its id to the end: [a, b]
  // becomes [b, a], which counts as unchanged and keeps the save button disabled.
  const isChanged = !holdsAll(stored, chosen) || !holdsAll(chosen, stored);

  // The updater form works on the latest draft, so two quick toggles both count. Both branches
  // build a new array; the first draft is the stored list itself, which must not be changed in
  // place.
  const toggle = (id: FeatureId, isOn: boolean) =>
    setChosen((ids) => (isOn ? [...ids, id] : ids.filter((other) => other !== id)));

  return (
    <BaseModal
      isVisible={isVisible}
      onClose={() => setVisible(false)}
      label={__skip('Feature Toggles')}
      testID={TestIdContainers.featureToggleModal}
    >
      <ModalCard gap={DimensionSpace.Smaller}>
        <Headline center size={TextSize.Size4}>
          {__skip('Feature Toggles')}
        </Headline>
        <ScrollView style={styles.rows}>
          {featureToggles.map((feature) => (
            <FeatureRow
              key={feature.id}
              {...feature}
              isOn={chosen.includes(feature.id)}
              onChange={(isOn) => toggle(feature.id, isOn)}
            />
          ))}
        </ScrollView>
        <Button
          label={__skip('Save and restart')}
          isDisabled={!isChanged}
          onPress={() => restartWhenStored(tolva, config.persistJsConfig({ enabledFeatures: chosen }))}
        />
      </ModalCard>
    </BaseModal>
  );
});

/**
 * The row keeps no choice of its own: isOn comes from the modal's draft, and onChange reports back
 * to it.
 */
interface FeatureRowProps extends FeatureToggle {
  isOn: boolean;
  onChange: (isOn: boolean) => void;
}

function FeatureRow({ name, status, description, intBuildOnly, isOn, onChange }: FeatureRowProps) {
  const { styles } = useThemeStyles(createStyles);
  const isIntegrationBuild = useIsIntegrationBuild();
  // Locks the switch only, not the value: a locked feature that is already in the draft still
  // shows as on and is saved with the rest.
  const isLocked = intBuildOnly && !isIntegrationBuild;
  return (
    <VStack gap={DimensionSpace.Smallest} style={styles.row}>
      <HStack>
        <Text numberOfLines={1} style={styles.name}>
          {name}
        </Text>
        <Switch accessibilityLabel={name} value={isOn} disabled={isLocked} onValueChange={onChange} />
      </HStack>
      {isLocked && (
        <Text size={TextSize.Size3} color={CoreColor.RedPrimary}>
          {__skip('Only available in integration builds')}
        </Text>
      )}
      <Text numberOfLines={1} size={TextSize.Size3} color={getStatusColor(status)}>
        {getStatusText(status)}
      </Text>
      <Text size={TextSize.Size4} color={CoreColor.TextIconShade}>
        {description}
      </Text>
    </VStack>
  );
}

/**
 * Typed as a Record over Status, here and for the colours below, so the type checker asks for an
 * entry as soon as a status is added.
 */
const statusTexts: Record<Status, string> = {
  [Status.POC]: 'Only POC for now, not ready for testing',
  [Status.InDevelopment]: 'In development, some parts might be ready for testing',
  [Status.Testing]: 'Ready for testing internally! Should be fully functional',
};

const statusColors: Record<Status, CoreColor> = {
  [Status.POC]: CoreColor.RedPrimary,
  [Status.InDevelopment]: CoreColor.YellowPrimary,
  [Status.Testing]: CoreColor.Green900,
};

/**
 * The text passes through __skip at each call, not once when the module loads.
 */
export const getStatusText = (status: Status): string => __skip(statusTexts[status]);
export const getStatusColor = (status: Status): CoreColor => statusColors[status];

/**
 * Built from the theme because the border colour comes from its palette. The flexShrink on rows
 * lets the list give way and scroll when the card runs short of height.
 */
const createStyles = ({ coreColors }: Theme) =>
  StyleSheet.create({
    rows: { flexShrink: 1 },
    row: {
      borderTopWidth: 1,
      borderTopColor: coreColors[CoreColor.TransparentLight100],
      paddingVertical: DimensionSpace.Smaller,
    },
    name: { flex: 1 },
  });
