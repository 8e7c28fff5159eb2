import { BehaviorSubject } from 'rxjs';
import { KeyboardButton, ReceivedMessage } from './chat-records';

const BACK = 'cssClassName:back_button';
const OPERATOR = 'cssClassName:assign_to_operator';

/** The buttons that the bot offers with its newest message. */
export class BotKeyboard {
  readonly buttons$ = new BehaviorSubject<KeyboardButton[] | null>(null);
  /** Of the button that calls an operator, which is never shown. */
  operatorPayload?: string;
  /** After a press the bot's answer is held back for a moment, so that it comes in one piece. */
  isPaused = false;
  private _shownAt?: ReceivedMessage['createdAt'];
  private _waiting?: ReceivedMessage;

  apply(message: ReceivedMessage | undefined): void {
    const buttons = message?.keyboard?.buttons;
    if (this._shownAt !== undefined && message && message.createdAt < this._shownAt) return;
    if (!buttons?.length || !message) return this.clear();
    this._shownAt = message.createdAt;
    const isOperator = ({ payload }: KeyboardButton) => !!payload?.includes(OPERATOR);
    this.operatorPayload = buttons.findLast(isOperator)?.payload;
    if (this.isPaused) {
      this._waiting = message;
      return;
    }
    this._waiting = undefined;
    this.buttons$.next(
      buttons
        .filter((button) => !isOperator(button))
        .map((button) => ({ ...button, isBackButton: !!button.payload?.includes(BACK) })),
    );
  }

  clear(): void {
    this._waiting = undefined;
    this.operatorPayload = undefined;
    this.buttons$.next(null);
  }

  /** Shows what came during the pause. A keyboard that has come since stays. */
  showWaiting(): void {
    if (this._waiting) this.apply(this._waiting);
  }
}
