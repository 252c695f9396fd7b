/*
 * Shows a photo behind a square frame and turns the part the person leaves in that frame into a
 * finished avatar. The frame is kept in the photo's own pixels, so drags, pinches and the zoom
 * buttons all pass through moveFrame, and the screen position of the image is derived from the
 * result on each render. Confirming hands the current frame to cropPhoto and passes the text on
 * through onCrop, provided the modal is still open. Cancelling, success and failure all end in the
 * same close.
 */
import { useEffect, useRef, useState } from 'react';
import { Image, StyleSheet, useWindowDimensions, View, type GestureResponderEvent } from 'react-native';
import { LOG_ERROR_INTERNAL } from '#/base/logging';
import { __, __skip } from '#/i18n/translate';
import { cropPhoto } from '#/platform/cropPhoto';
import { LeftToRight } from '#/platform/layoutDirection';
import type { Photo } from '#/platform/photos';
import { Button } from '#/ui/controls/Button';
import { ConfirmOrCancel } from '#/ui/controls/ConfirmOrCancel';
import { ButtonVariant } from '#/ui/controls/buttonVocabulary';
import { BaseModal } from '#/ui/modals/BaseModal';
import { HStack, VStack } from '#/ui/primitives/Stack';
import { CoreColor } from '#/ui/theme/colors';
import { CoreBorderRadius, DimensionSpace } from '#/ui/theme/scales';
import { useTheme } from '#/ui/theme/useTheme';
import { middleOf, moveFrame } from './cropFrame';

/** Edge length of a finished avatar, in pixels. */
const AVATAR_EDGE = 416;
/**
 * Upper limit for the frame on screen, in layout units and not in photo pixels. It takes effect on
 * large windows, where the width and half the height leave more room than this.
 */
const LARGEST_FRAME = 344;
/**
 * Used both for the card's style and for the width left to the frame. The two must agree, or the
 * frame would be too wide or too narrow for its card.
 */
const CARD_PADDING = DimensionSpace.Medium;
/**
 * One press on plus divides the side of the frame by this: 800 becomes 640. Minus multiplies by
 * the same factor, so the two undo each other until moveFrame meets a limit. From the widest frame
 * the ninth press on plus is the one that gets cut off, as eight make a zoom of about 5.96 and the
 * largest is 6.
 */
const ZOOM_STEP = 1.25;

interface AvatarCropperProps {
  photo: Photo;
  /** Gets the chosen part as the Base64 text of a picture file. */
  onCrop: (base64: string) => void;
}

/** Lets the person move and scale a photo until its best part fills the round avatar. */
export function AvatarCropper({ photo, onCrop }: AvatarCropperProps) {
  const { coreColors } = useTheme().theme;
  const window = useWindowDimensions();
  const [isVisible, setVisible] = useState(true);
  const [isCropping, setCropping] = useState(false);
  // Computed once, on mount. Rendering again with another photo would keep the old frame, so a new
  // photo needs a new mount.
  const [frame, setFrame] = useState(() => middleOf(photo));
  // The last reading of the fingers. It is a ref because nothing on screen depends on it directly
  // and the next move event must see it at once.
  const touches = useRef<Touches>(undefined);
  // Mirrors isVisible for confirm, whose closure would still hold the old value after its wait.
  const isOpen = useRef(false);
  useEffect(() => {
    isOpen.current = isVisible;
    // Covers unmounting while the modal is still visible; without it a late crop would still be
    // handed to onCrop.
    return () => void (isOpen.current = false);
  }, [isVisible]);

  const widest = window.width - 2 * (CARD_PADDING + DimensionSpace.Medium);
  const edge = Math.min(widest, window.height / 2, LARGEST_FRAME);
  // Screen units for one photo pixel. With a frame side of 800 and an edge of 344 it is 0.43, so a
  // photo of 1000 by 800 is drawn 430 wide and 344 high, and a frame.left of 100 shifts it 43 to
  // the left. After a rotation only edge and scale change; the chosen part stays the same.
  const scale = edge / frame.side;
  const close = () => setVisible(false);
  const zoom = (factor: number) => setFrame((current) => moveFrame(photo, current, { zoom: factor }));

  // Turns two successive readings of the fingers into one movement. The new reading is stored
  // before the early return, so that after a finger is added or lifted the next event is compared
  // with the new set. Otherwise the middle would jump from one finger to a point between two, and
  // the photo with it.
  const follow = (event: GestureResponderEvent) => {
    const before = touches.current;
    const now = readTouches(event);
    touches.current = now;
    // A finger more or less is a new beginning.
    if (before?.count !== now.count) return;
    // Distances become shares of the frame, which makes them independent of the zoom: 34.4 units
    // on an edge of 344 are 0.1. A single finger has a spread of 0, and the check keeps that from
    // becoming a division by zero.
    const movement = {
      x: (now.x - before.x) / edge,
      y: (now.y - before.y) / edge,
      zoom: before.spread ? now.spread / before.spread : 1,
    };
    // The updater form lets several events that arrive before the next render build on one
    // another.
    setFrame((current) => moveFrame(photo, current, movement));
  };

  // Crops the frame of the render in which the button was pressed; moving the photo during the
  // wait doesn't change the result.
  const confirm = async () => {
    setCropping(true);
    try {
      const base64 = await cropPhoto(photo, frame, AVATAR_EDGE);
      // The person may have cancelled, or left, while it took its time.
      if (isOpen.current) onCrop(base64);
    } catch (error) {
      // A failure is logged and the modal closes as it does after success, but onCrop isn't
      // called.
      LOG_ERROR_INTERNAL('Failed to crop a photo', error);
    }
    // Comes after onCrop because closing makes isOpen false. The loading state isn't reset, as the
    // modal is done by then.
    close();
  };

  return (
    <BaseModal isVisible={isVisible} onClose={close} label={__('TOVAK-MOBILE_NARRATION_PROFILE_EDIT-AVATAR')}>
      <VStack style={[styles.card, { backgroundColor: coreColors[CoreColor.ModalBackground] }]}>
        <LeftToRight>
          <View
            onStartShouldSetResponder={() => true}
            onResponderTerminationRequest={() => false}
            onResponderGrant={(event) => (touches.current = readTouches(event))}
            onResponderMove={follow}
            style={[styles.frame, { width: edge, height: edge }]}
          >
            <Image
              source={{ uri: photo.uri }}
              // Android would otherwise read it as small as the frame when it opens, and stretch that.
              resizeMethod="scale"
              style={{
                position: 'absolute',
                left: -frame.left * scale,
                top: -frame.top * scale,
                width: photo.width * scale,
                height: photo.height * scale,
              }}
            />
            <RoundGuide edge={edge} />
          </View>
        </LeftToRight>
        <HStack center>
          <ZoomButton label={__skip('–')} spoken={__skip('Zoom out')} onPress={() => zoom(1 / ZOOM_STEP)} />
          <ZoomButton label={__skip('+')} spoken={__skip('Zoom in')} onPress={() => zoom(ZOOM_STEP)} />
        </HStack>
        <ConfirmOrCancel isLoading={isCropping} onConfirm={() => void confirm()} onCancel={close} />
      </VStack>
    </BaseModal>
  );
}

/**
 * One reading of the fingers, in page coordinates. Only differences and ratios between two
 * readings are used, so the origin doesn't matter.
 */
interface Touches {
  count: number;
  /** Their middle. */
  x: number;
  y: number;
  /** From the first finger to the second. */
  spread: number;
}

/**
 * With one finger, second falls back to first: the middle is the finger itself and the spread is
 * 0. With an empty list the event's own position stands in for both. A third finger changes the
 * count but neither the middle nor the spread.
 */
function readTouches({ nativeEvent }: GestureResponderEvent): Touches {
  const [first = nativeEvent, second = first] = nativeEvent.touches;
  return {
    count: nativeEvent.touches.length,
    x: (first.pageX + second.pageX) / 2,
    y: (first.pageY + second.pageY) / 2,
    spread: Math.hypot(first.pageX - second.pageX, first.pageY - second.pageY),
  };
}

/** Dims what a round avatar will not show: a ring so wide that it covers the corners. */
function RoundGuide({ edge }: { edge: number }) {
  // The guide reaches a quarter of the edge beyond the frame on every side, which leaves a round
  // hole exactly as wide as the frame. For an edge of 344 the ring is 86 wide and its outer radius
  // is 258, while the corners lie about 243 from the middle and are therefore covered. The frame's
  // hidden overflow cuts off the rest.
  const ring = edge / 4;
  return (
    <View
      pointerEvents="none"
      style={[styles.guide, { inset: -ring, borderWidth: ring, borderRadius: edge / 2 + ring }]}
    >
      <View style={[styles.line, { borderRadius: edge / 2 }]} />
    </View>
  );
}

/**
 * The visible label is a bare sign, so screen readers get the words in spoken instead.
 */
const ZoomButton = ({ label, spoken, onPress }: { label: string; spoken: string; onPress: () => void }) => (
  <Button
    isInline
    variant={ButtonVariant.Secondary}
    label={label}
    accessibilityLabel={spoken}
    onPress={onPress}
  />
);

const styles = StyleSheet.create({
  card: {
    padding: CARD_PADDING,
    borderRadius: CoreBorderRadius.Large,
  },
  frame: { overflow: 'hidden', borderRadius: CoreBorderRadius.Medium, backgroundColor: '#000000' },
  guide: { position: 'absolute', borderColor: 'rgba(0, 0, 0, 0.6)' },
  line: { flex: 1, borderWidth: 2, borderColor: '#FFFFFF' },
});
