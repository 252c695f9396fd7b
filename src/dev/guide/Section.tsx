/*
 * Lays out one block of a page: optional headline, optional text, then the children in a stack of
 * their own.
 */
import type { ReactNode } from 'react';
import { Headline } from '#/ui/primitives/Headline';
import { VStack } from '#/ui/primitives/Stack';
import { Text } from '#/ui/primitives/Text';
import { DimensionSpace } from '#/ui/theme/scales';

interface SectionProps {
  /**
   * An empty string counts as absent, so no blank headline is rendered.
   */
  title?: string;
  text?: string;
  children?: ReactNode;
}

/** A titled block of a guide page. */
export const Section = ({ title, text, children }: SectionProps) => (
  <VStack style={{ marginVertical: DimensionSpace.Small }}>
    {title ? <Headline>{title}</Headline> : null}
    {text ? <Text>{text}</Text> : null}
    <VStack style={{ marginTop: DimensionSpace.Small }}>{children}</VStack>
  </VStack>
);
