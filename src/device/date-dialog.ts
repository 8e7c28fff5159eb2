import { Service } from '@angular/core';
import { element, sealed } from './element';

/** Days are written YYYY-MM-DD; an empty one is none. */
export interface AskedDate {
  titleText: string;
  okText: string;
  cancelText: string;
  locale: string;
  /** The day that is chosen at first. */
  date: string;
  minDate: string;
  maxDate: string;
}

/** Asks for a day with the calendar of the phone's own system. */
@Service({ factory: () => new BrowserDateDialog() })
export abstract class DateDialog {
  /** Answers the chosen day, or an empty text when the dialog has closed without one. */
  abstract open(asked: AskedDate): Promise<string>;
  /** Closes an open dialog without a choice. */
  abstract close(): void;
}

const styles = `
  dialog {
    padding: var(--gap-6) var(--gap-6) var(--gap-2);
    border: 0;
    border-radius: var(--radius-card);
    background: var(--surface);
    color: var(--text);
    font: var(--type-row);
  }
  dialog::backdrop {
    background: var(--dim);
  }
  label {
    display: grid;
    gap: var(--gap-3);
  }
  input, button {
    min-height: 48px;
    font: inherit;
  }
  button {
    margin: var(--gap-4) var(--gap-4) 0 0;
    padding: 0;
    border: 0;
    background: none;
    color: var(--accent-strong);
  }
`;

/** Web views and browsers open their system's calendar for the field. It tells nobody how it has closed, so buttons do. */
class BrowserDateDialog extends DateDialog {
  private _dialog?: HTMLDialogElement;

  async open({ titleText, okText, cancelText, locale, ...days }: AskedDate): Promise<string> {
    const field = element('input', {
      type: 'date',
      min: days.minDate,
      max: days.maxDate,
      value: days.date,
    });
    const form = element(
      'form',
      { method: 'dialog' },
      element('label', {}, titleText, field),
      element('button', { value: 'ok', textContent: okText }),
      element('button', { type: 'button', textContent: cancelText, onclick: () => dialog.close() }),
    );
    const dialog = element(
      'dialog',
      { lang: locale.replace('_', '-'), ariaLabel: titleText },
      form,
    );
    const host = sealed(styles, dialog);
    document.body.append(host);
    this._dialog = dialog;
    try {
      // eslint-disable-next-line no-restricted-syntax -- the browser's own dialog, none of the application's modals
      dialog.showModal();
      await new Promise((closed) => (dialog.onclose = closed));
      return dialog.returnValue && field.value;
    } finally {
      host.remove();
    }
  }

  close(): void {
    this._dialog?.close();
  }
}
