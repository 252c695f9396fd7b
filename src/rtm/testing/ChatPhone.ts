import { IdentityStatus } from '#/bridge/services';
import { fakeBindings } from '#/bridge/testing/fakeBindings';
import { tovakBindingsState } from '#/bridge/tovakBindingsState';
import { DevicePlatformId, PlayerNetworkId } from '#/data/playerIdentity';
import { AppConfigState } from '#/device/AppConfigState';
import { appInternetState } from '#/device/appStatus';
import { appLocalConfigState, appNativeConfigState, Environment } from '#/device/environment';
import type { FeatureId } from '#/device/featureToggles';
import { GrpcWebWrapper } from '#/net/GrpcWebWrapper';
import { createTovakGrpcApi } from '#/net/tovakGrpcApiState';
import { signInState, Tolva } from '#/state';
import type { MetricClient } from '#/telemetry/MetricClient';
import { metricClientState } from '#/telemetry/metricClientState';
import type { ChatConversation } from '../conversations/ChatConversation';
import { MessageType } from '../conversations/ConversationMessage';
import { groupChatFragmentStore, quickMessagesClient, quickMessagesFragmentStore } from '../stores/chatState';
import { QuickMessageClient } from '../stores/QuickMessageClient';
import { QuickMessageClientBridge } from '../stores/QuickMessageClientBridge';
import { runChat } from '../stores/runChat';

/** The app's chat without the rest of the app. */
export class ChatPhone {
  readonly tolva = new Tolva();
  readonly store;
  readonly groups;
  /**
   * Replaced on every sign-in and sign-out. The functions below read it when they are called, so
   * they see the present user and not the one from construction.
   */
  private user = { userId: '', accessToken: '', isUnderage: false, ageGroup: '' };
  /**
   * Does nothing until the first signIn(), so signOut() may come before it.
   */
  private stopChat = () => {};

  constructor(
    url: string,
    private readonly tokenFor: (playerId: string) => string,
    enabledFeatures: FeatureId[] = [],
  ) {
    const { tolva } = this;
    const bindings = fakeBindings({
      Identity: {
        getStatus: () => Promise.resolve({ status: IdentityStatus.READY }),
        // A copy, so the receiver cannot change the phone's user.
        getTokenInfo: () => Promise.resolve({ tokenInfo: { ...this.user } }),
      },
    });
    tolva.addExternalSingletonState(tovakBindingsState, bindings);
    tolva.addExternalSingletonState(appNativeConfigState, { environment: Environment.Dev });
    // Decides, for instance, whether runChat starts the group store.
    const config = new AppConfigState({ overrideJsConfig: { enabledFeatures } });
    tolva.addExternalSingletonState(appLocalConfigState, config);
    // Has just the two methods given here; a call to another one would fail, which the cast hides
    // from the type checker.
    const metricClient = { addEvent: () => {}, addDurationEvent: () => {} } as unknown as MetricClient;
    tolva.addExternalSingletonState(metricClientState, metricClient);
    const services = new GrpcWebWrapper(new URL(url).host, false, () => ({
      authorization: `Bearer ${this.user.accessToken}`,
    }));
    createTovakGrpcApi(bindings, tolva, services);
    const client = new QuickMessageClient(tolva, () => url);
    const bridge = new QuickMessageClientBridge(client, tolva.get(signInState));
    // Takes the place of the client that chatState would create, so runChat finds this one.
    tolva.addExternalSingletonState(quickMessagesClient, bridge);
    this.store = tolva.get(quickMessagesFragmentStore);
    this.groups = tolva.get(groupChatFragmentStore);
  }

  /**
   * The user has to be set before runChat, whose client may ask for the token. Call signOut()
   * before signing in someone else, because the old stop function is overwritten here.
   */
  signIn(playerId: string): void {
    this.user = { ...this.user, userId: playerId, accessToken: this.tokenFor(playerId) };
    this.stopChat = runChat(this.tolva);
  }

  /**
   * The user goes first, so that whatever still asks during the shutdown gets no token.
   */
  signOut(): void {
    this.user = { ...this.user, userId: '', accessToken: '' };
    this.tolva.get(signInState).end();
    this.stopChat();
  }

  /**
   * Only tells the app. The sockets stay as they are, so a test that wants a real loss must also
   * cut the network.
   */
  setOnline(isOnline: boolean): void {
    this.tolva.set(appInternetState, isOnline);
  }

  /**
   * Data kept from before does not count while a new connection is loading.
   */
  get isConnected(): boolean {
    const { data, loading } = this.store.get();
    return data !== undefined && !loading;
  }

  write(playerId: string, text: string): Promise<void> {
    return this.store.sendMessage(playerId, {
      keyOrText: text,
      messageType: MessageType.REGULAR_MESSAGE,
      ownPlayerNetworkId: PlayerNetworkId.Orvel,
      receiver: { playerNetworkId: PlayerNetworkId.Orvel, devicePlatformId: DevicePlatformId.Android },
    });
  }

  /**
   * Undefined while the store has no data.
   */
  conversationWith(playerId: string): ChatConversation | undefined {
    return this.store.get().data?.getConversation(playerId);
  }
}
