/*
 * Provides a function that opens the sheet of all quick messages and sends the one that is chosen.
 * The caller passes its own way to send with each call, so the returned function depends on the
 * sheet alone. An answered message is only previewed here: the choice is sent without a reference
 * to it.
 */
import { useCallback } from 'react';
import { StyleSheet, View } from 'react-native';
import { SheetId } from '#/base/routeNames';
import { useSheet } from '#/overlays/sheetQueue';
import { MessageType } from '#/proto/rtm/v1/rtm';
import { DRAG_HANDLE_CONTAINER_HEIGHT } from '#/ui/sheets/SheetDragHandle';
import { DimensionSpace } from '#/ui/theme/scales';
import type { Say } from '../conversation/useSay';
import type { TovakMessage } from '../messages/TovakMessage';
import { ChatReplyMessage } from '../rows/ChatReplyMessage';
import { QuickMessagesSheet } from './QuickMessagesSheet';

/** Opens all quick messages. The message that the choice will answer floats above them. */
export function useShowQuickMessagesSheet(): (say: Say, answered?: TovakMessage) => void {
  const sheet = useSheet();
  return useCallback(
    (say, answered) => {
      const content = () => (
        <QuickMessagesSheet
          onSelect={(key) => {
            // The sheet is told to close before the message goes out, so one opening leads to one
            // message.
            sheet.closeAllSheets();
            say(key, MessageType.QUICK_MESSAGE);
          }}
        />
      );
      void sheet.showSheet(SheetId.QuickMessages, content, {
        sheetHandleExtraElement: answered && (
          <View style={styles.preview}>
            <ChatReplyMessage message={answered} />
          </View>
        ),
        modalOptions: {
          enableDynamicSizing: false,
          snapPoints: ['50%', '90%'],
          // Its content scrolls; the handle moves it.
          enableContentPanningGesture: false,
        },
      });
    },
    [sheet],
  );
}

/**
 * Taken out of the layout and placed right above the drag handle, so the preview adds nothing to
 * the height of the handle.
 */
const styles = StyleSheet.create({
  preview: {
    position: 'absolute',
    bottom: DRAG_HANDLE_CONTAINER_HEIGHT,
    start: 0,
    end: 0,
    margin: DimensionSpace.Medium,
  },
});
