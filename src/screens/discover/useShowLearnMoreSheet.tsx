/*
 * Opens a bottom sheet with questions that unfold to their answers, the last of which also shows
 * the supported products as a grid of logos. The hook gives the sheet queue a function that
 * renders LearnMoreSheet, so its content is created by the queue and not by the calling component.
 * Question takes text keys and translates them itself, and Product looks up the info of a single
 * product.
 */
import { BottomSheetScrollView } from '@gorhom/bottom-sheet';
import { observer } from 'mobx-react-lite';
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Icons } from '#/base/icons';
import { SheetId } from '#/base/routeNames';
import { getAssetForFriendList, useProductInfo } from '#/data/products/productInfo';
import { __, type TextKey } from '#/i18n/translate';
import { useSheet } from '#/overlays/sheetQueue';
import { ProductImageAsset } from '#/players/games/ProductImage';
import { RM_SUPPORTED_TITLES } from '#/social/metPlayers/recentlyMet';
import { AccordionContent, AccordionItem, AccordionTrigger } from '#/ui/controls/Accordion';
import { HStack, VStack } from '#/ui/primitives/Stack';
import { Text } from '#/ui/primitives/Text';
import { MenuHeader } from '#/ui/rows/MenuHeader';
import { CoreColor } from '#/ui/theme/colors';
import { DimensionSpace, TextSize } from '#/ui/theme/scales';

/** Answers questions about recently met players. */
export function useShowLearnMoreSheet(): () => void {
  const sheet = useSheet();
  // Dynamic sizing is off so that the sheet keeps to its one snap point at 90% instead of
  // following the height of its content, which changes as questions unfold.
  return () =>
    void sheet.showSheet(SheetId.LearnMore, () => <LearnMoreSheet />, {
      modalOptions: { enableDynamicSizing: false, snapPoints: ['90%'] },
    });
}

function LearnMoreSheet() {
  const sheet = useSheet();
  // Used as the bottom padding of the scrolled content, in place of the general padding on that
  // side, so the last answer can be scrolled clear of the system's area.
  const { bottom } = useSafeAreaInsets();
  return (
    <>
      <MenuHeader
        title={__('TOVAK-MOBILE_RECENTLY-MET_LIST_SECTION-TITLE')}
        buttonRight={{
          icon: Icons.X,
          accessibilityLabel: __('BUTTON_CLOSE'),
          onPress: () => sheet.closeAllSheets(),
        }}
      />
      <BottomSheetScrollView contentContainerStyle={[styles.questions, { paddingBottom: bottom }]}>
        <Question
          openByDefault
          title="TOVAK-MOBILE_RECENTLY-MET_INFO_Q1"
          answer="TOVAK-MOBILE_RECENTLY-MET_INFO_A1"
        />
        <Question title="TOVAK-MOBILE_RECENTLY-MET_INFO_Q2" answer="TOVAK-MOBILE_RECENTLY-MET_INFO_A2" />
        <Question title="TOVAK-MOBILE_RECENTLY-MET_INFO_Q3" answer="TOVAK-MOBILE_RECENTLY-MET_INFO_A3" />
        <Question
          title="TOVAK-MOBILE_RECENTLY-MET_INFO_TITLES_HEADER"
          answer="TOVAK-MOBILE_RECENTLY-MET_INFO_ORVEL-TITLES_BODY"
        >
          <HStack wrap gap={DimensionSpace.None} style={styles.products}>
            {RM_SUPPORTED_TITLES.map((productId) => (
              <Product key={productId} productId={productId} />
            ))}
          </HStack>
        </Question>
      </BottomSheetScrollView>
    </>
  );
}

interface QuestionProps {
  /**
   * A key and not finished text, so a translated string must not be passed here.
   */
  title: TextKey;
  answer: TextKey;
  /**
   * Set for the first question alone; the others leave it undefined.
   */
  openByDefault?: boolean;
  /**
   * Placed below the answer inside the part that folds, so it is hidden along with the answer.
   */
  children?: ReactNode;
}

const Question = ({ title, answer, openByDefault, children }: QuestionProps) => (
  <AccordionItem openByDefault={openByDefault}>
    <AccordionTrigger>
      <Text bold>{__(title)}</Text>
    </AccordionTrigger>
    <AccordionContent>
      <VStack gap={DimensionSpace.Medium}>
        <Text size={TextSize.Size2} color={CoreColor.TextIconShade}>
          {__(answer)}
        </Text>
        {children}
      </VStack>
    </AccordionContent>
  </AccordionItem>
);

/**
 * A component for each product, because hooks can't be called inside the loop that draws the grid.
 * Each one observes its own info and can fill in by itself.
 */
const Product = observer(function Product({ productId }: { productId: string }) {
  const { data: product } = useProductInfo(productId);
  // Undefined while the info or its logo is absent. Then the title is left out too, but the outer
  // View stays and keeps its width, so the other products don't move to another column.
  const uri = getAssetForFriendList(product?.gameTitleLogo)?.url;
  return (
    <View style={styles.product}>
      {uri && (
        <>
          <ProductImageAsset productImageUri={{ uri }} style={styles.logo} />
          <Text size={TextSize.Size4} color={CoreColor.TextIconShade}>
            {product?.title}
          </Text>
        </>
      )}
    </View>
  );
});

/**
 * A third of the width each puts three products in a row. This works only because the stack around
 * them has no gap, as any gap would push the third onto the next line; the padding inside each
 * cell separates them instead. With its height undefined, the logo gets it from the aspect ratio
 * and is as high as it is wide.
 */
const styles = StyleSheet.create({
  questions: { gap: DimensionSpace.Large, padding: DimensionSpace.Medium },
  products: { alignItems: 'flex-start' },
  product: { width: `${100 / 3}%`, padding: DimensionSpace.Smallest, gap: DimensionSpace.Smallest },
  logo: { width: '100%', height: undefined, aspectRatio: 1 },
});
