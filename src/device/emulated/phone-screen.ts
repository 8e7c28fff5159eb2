import { element, sealed } from '../element';
import { screenStyles } from './phone-screen.styles';

export interface Question {
  text?: string;
  /** A field to fill in; the answer is then its text. */
  field?: string;
}

/** What the phone itself draws over the application: its questions, notices, and the way back in. */
export class PhoneScreen {
  private readonly _notices = element('div', { className: 'notices', role: 'status' });
  private readonly _questions = element('div');
  private readonly _cover = element('div');
  private _dismiss?: () => void;

  constructor() {
    document.body.append(sealed(screenStyles, this._cover, this._questions, this._notices));
  }

  /** The button that the client chose, the text of the field, or null when the question was dismissed. */
  ask(title: string, buttons: readonly string[], question: Question = {}): Promise<string | null> {
    this.dismiss();
    return new Promise((resolve) => {
      const settle = (answer: string | null): void => {
        this._dismiss = undefined;
        this._questions.replaceChildren();
        resolve(answer);
      };
      const { text, field } = question;
      const input = field && element('input', { placeholder: field, ariaLabel: field });
      const choices = buttons.map((label, index) =>
        element('button', {
          textContent: label,
          onclick: () => settle(input && index === 0 ? input.value : label),
        }),
      );
      const sheet = element(
        'div',
        { className: 'sheet', role: 'dialog', ariaLabel: title },
        element('h2', { textContent: title }),
        ...(text ? [element('p', { textContent: text })] : []),
        ...(input ? [input] : []),
        ...choices,
      );
      this._questions.replaceChildren(element('div', { className: 'dim' }, sheet));
      this._dismiss = () => settle(null);
    });
  }

  /** Closes an open question, as the back button does; false when there is none. */
  dismiss(): boolean {
    const dismiss = this._dismiss;
    dismiss?.();
    return !!dismiss;
  }

  notify(title: string, text: string, tap?: () => void): void {
    const notice = element(
      'button',
      {
        className: 'notice',
        onclick: () => {
          notice.remove();
          tap?.();
        },
      },
      element('strong', { textContent: title }),
      element('span', { textContent: text }),
    );
    this._notices.prepend(notice);
    setTimeout(() => notice.remove(), 8000);
  }

  /** Hides the application until the client taps. */
  cover(text: string, tap: () => void): void {
    this._cover.replaceChildren(
      element(
        'button',
        { className: 'cover', onclick: tap },
        element('strong', { textContent: text }),
        element('span', { textContent: 'Нажмите, чтобы открыть' }),
      ),
    );
  }

  uncover(): void {
    this._cover.replaceChildren();
  }
}
