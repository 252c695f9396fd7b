/*
 * Ties the chat client to the life of the app for one signed-in user. The client reports to the
 * connection store, which the conversation stores follow, and a return to the app or the network
 * starts the client again. What is set up here is collected in one Disposers, so that signing out,
 * or a refusal because of age, ends it together.
 */
import { Disposers, type Disposer } from '#/base/Disposers';
import { LOG_INTERNAL, LogStyles } from '#/base/logging';
import { appInternetState } from '#/device/appStatus';
import { FeatureId, isFeatureEnabled } from '#/device/featureToggles';
import { triggerOnResume } from '#/net/accessToken';
import type { Tolva } from '#/state';
import { devLogState, DevLogType } from '#/telemetry/devLog';
import {
  chatManagersFragmentStore,
  groupChatFragmentStore,
  quickMessagesClient,
  quickMessagesFragmentStore,
  quickMessageUnderageLoginFailureState,
} from './chatState';

/** Keeps the signed-in user connected to the chat until the returned function is called. */
export function runChat(tolva: Tolva): Disposer {
  const client = tolva.get(quickMessagesClient);
  const chatManagers = tolva.get(chatManagersFragmentStore);
  const addLog = (message: string) => tolva.get(devLogState).addLog({ type: DevLogType.Chat, message });
  // Clears the error of the last attempt before the new one. Nothing here stops the client first,
  // so start() may meet one that is still running.
  const restart = (reason: string) => {
    addLog(`${reason}, client started`);
    chatManagers.updateFragments([chatManagers.get()], { error: undefined });
    client.start();
  };

  const disposers = new Disposers(() => client.stop());
  chatManagers.init(client);
  disposers.add(tolva.get(quickMessagesFragmentStore).init(chatManagers));
  // With the feature off, the group store exists but follows nothing.
  if (isFeatureEnabled(tolva, FeatureId.GroupChat)) {
    disposers.add(tolva.get(groupChatFragmentStore).init(chatManagers));
  }
  disposers.add(
    client.onError(({ name, message }) => {
      addLog(`Error: ${name} - ${message}`);
      // Other errors are just logged. The check is on the beginning, so more text may follow the
      // code.
      if (!message.startsWith('UNDERAGE_BAN')) return;
      // Trying again changes nothing for this user.
      tolva.set(quickMessageUnderageLoginFailureState, true);
      client.stop();
      // Comes before disposeAll(), while the conversation stores still follow this one and drop
      // their data with it. Disposing then also removes the triggers below, which would start the
      // client again.
      chatManagers.updateFragments([chatManagers.get()], { data: undefined, loading: false });
      disposers.disposeAll();
    }),
  );
  disposers.add(
    client.onConnected(({ conversationManager }) =>
      conversationManager.newMessageEvent.subscribe(({ message }) =>
        LOG_INTERNAL('QuickMessageNotification', { message }, LogStyles.notifications),
      ),
    ),
  );
  disposers.add(triggerOnResume(tolva, () => restart('Found active')));
  disposers.add(
    tolva.subscribeToUpdates(appInternetState, (isConnected) => {
      // A socket from before the loss may look open for minutes and carry nothing.
      if (isConnected) restart('Found network');
      else client.stop();
    }),
  );

  addLog('Initialized client');
  // Handed out without its object, so it must work when called alone. After a refusal the caller
  // may call it a second time.
  return disposers.disposeAll;
}
