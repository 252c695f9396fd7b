import { makeAutoObservable, runInAction } from 'mobx';
import type { Disposer } from '#/base/Disposers';
import { errorAlertHandler } from '#/base/errorHandler';
import type { PlayerInfo } from '#/data/players/PlayerInfo';
import { getCurrentLocale } from '#/i18n/locale';
import { __ } from '#/i18n/translate';
import { showErrorToast } from '#/overlays/showToast';
import { signInState, type Tolva } from '#/state';
import { contentSourceLookup, ReportCategory, ReportGroup, sendReport } from './sendReport';

export enum ReportStep {
  SelectingReason,
  SelectingSource,
  SelectingPlayerId,
  Confirming,
  Success,
  Error,
}

/** Where the reported content was met. */
export enum LocationType {
  Chat = 'Chat',
  Profile = 'Profile',
  Avatar = 'Avatar',
}

interface ReportForm {
  reason?: ReportCategory;
  location?: LocationType;
  /** The account that is reported. */
  playerInfo?: PlayerInfo;
}

/** A report on its way from the reason to the answer. Stepping back keeps what was chosen. */
export class PlayerReport {
  currentStep = ReportStep.SelectingReason;
  form: ReportForm = {};
  isSubmitting = false;
  private isShown = false;
  /** The steps that were left forwards, newest last. */
  private readonly stepHistory: ReportStep[] = [];

  constructor(
    private readonly tolva: Tolva,
    /** The player's account on the publisher's own network. */
    readonly player: PlayerInfo,
  ) {
    makeAutoObservable<this, 'tolva' | 'stepHistory' | 'isShown'>(
      this,
      { tolva: false, player: false, stepHistory: false, isShown: false },
      { deep: false },
    );
  }

  /** Call it while a screen tells how the report fares. A failure after that is told by a toast. */
  show(): Disposer {
    this.isShown = true;
    return () => {
      this.isShown = false;
    };
  }

  get canStepBack(): boolean {
    return this.currentStep > ReportStep.SelectingReason && this.currentStep <= ReportStep.Confirming;
  }

  setReason(reason: ReportCategory): void {
    this.form = { ...this.form, reason };
    // People are only harassed in chats.
    if (reason === ReportCategory.Harassment) this.setLocation(LocationType.Chat);
    else this.goToStep(ReportStep.SelectingSource);
  }

  /** A name can be that of any account of the player. */
  setLocation(location: LocationType, hasOtherAccounts = false): void {
    this.form = { ...this.form, location };
    if (location === LocationType.Profile && hasOtherAccounts) this.goToStep(ReportStep.SelectingPlayerId);
    else this.setPlayerInfo(this.player);
  }

  setPlayerInfo(playerInfo: PlayerInfo): void {
    this.form = { ...this.form, playerInfo };
    this.goToStep(ReportStep.Confirming);
  }

  stepBack(): void {
    if (!this.canStepBack || this.isSubmitting) return;
    this.currentStep = this.stepHistory.pop() ?? ReportStep.SelectingReason;
  }

  /** `chatId` names the chat with the player, once there is one. */
  async submitReport(chatId: string | undefined): Promise<void> {
    const send = this.getSender(chatId);
    if (!send || this.isSubmitting) return;
    this.isSubmitting = true;
    const isCurrent = this.tolva.get(signInState).hold();
    let outcome = ReportStep.Success;
    try {
      await send();
    } catch (error) {
      const isAboutChat = this.form.location === LocationType.Chat;
      errorAlertHandler(error, isAboutChat ? 'Failed to report chat' : 'Failed to report profile');
      outcome = ReportStep.Error;
      if (!this.isShown && isCurrent()) {
        showErrorToast(this.tolva, { title: __('TOVAK-MOBILE_REPORT_PLAYER-SUBMIT-REPORT_FAIL_TITLE') });
      }
    }
    runInAction(() => {
      this.isSubmitting = false;
      this.goToStep(outcome);
    });
  }

  private goToStep(step: ReportStep): void {
    this.stepHistory.push(this.currentStep);
    this.currentStep = step;
  }

  /** Nothing while something of the report is missing. */
  private getSender(chatId: string | undefined): (() => Promise<void>) | undefined {
    const { reason: category, location, playerInfo } = this.form;
    if (!category || !location || !playerInfo?.orvelPlayerId) return undefined;
    const pd = playerInfo.orvelPlayerId;
    const locale = getCurrentLocale();
    switch (location) {
      case LocationType.Profile: {
        const contentSource = contentSourceLookup[playerInfo.playerNetworkId];
        return () => sendReport(this.tolva, ReportGroup.Profile, { pd, category, locale, contentSource });
      }
      case LocationType.Chat:
        return chatId
          ? () => sendReport(this.tolva, ReportGroup.Chat, { pd, chatId, category, locale })
          : undefined;
      case LocationType.Avatar:
        return () => sendReport(this.tolva, ReportGroup.Avatar, { pd, category, locale });
    }
  }
}
