import { Component, computed, input, output, signal, ViewEncapsulation } from '@angular/core';
import { PASSWORD_SIGNS } from '@bank/auth/model/password-rule';

export enum PasswordRuleState {
  untouched = 'untouched',
  corrected = 'corrected',
  uncorrected = 'uncorrected',
}

export interface PasswordRule {
  title: string;
  /** The rule is met where this finds a match. */
  regExp: RegExp;
  state?: PasswordRuleState;
}

const RULES: readonly PasswordRule[] = [
  { title: 'Не менее 8 символов', regExp: /.{8}/ },
  { title: 'Латинские заглавные и строчные символы', regExp: /^(?=.*[a-z])(?=.*[A-Z])[^А-я]*$/ },
  { title: 'Цифры', regExp: /\d/ },
  {
    title: "Символы !@$%^:?'()+,_{|}~`/\\-.;[]=",
    regExp: new RegExp(`^(?=.*[${PASSWORD_SIGNS}])[^"&<>#]*$`),
  },
];

/** The rules of a new password, and which of them the text typed so far meets. */
@Component({
  selector: 'reg-validator',
  template: `
    <ul class="reg-validator" aria-label="Требования к паролю">
      @for (rule of rules(); track $index) {
        <li class="reg-validator__rule reg-validator__rule_{{ rule.state }}">
          <svg
            viewBox="0 0 24 24"
            role="img"
            [attr.aria-label]="rule.state === 'corrected' ? 'Выполнено' : 'Не выполнено'"
          >
            <path [attr.d]="signs[rule.state]" />
          </svg>
          {{ rule.title }}
        </li>
      }
    </ul>
  `,
  styleUrl: './reg-validator.scss',
  encapsulation: ViewEncapsulation.None,
})
export class RegValidatorComponent {
  readonly configuration = input(RULES);
  /** After every `setValue`: whether all rules are met. */
  readonly isValidByRegExp = output<boolean>();

  /** Ticks, the first of them grey, and a cross. */
  protected readonly signs = {
    untouched: 'm6 12.500 4 4 8-9',
    corrected: 'm6 12.500 4 4 8-9',
    uncorrected: 'm7 7 10 10M17 7 7 17',
  };
  private readonly _text = signal('');
  protected readonly rules = computed(() =>
    this.configuration().map((rule) => ({ ...rule, state: stateOf(rule, this._text()) })),
  );

  setValue(text?: string | null): void {
    this._text.set(text ?? '');
    this.isValidByRegExp.emit(
      this.rules().every(({ state }) => state === PasswordRuleState.corrected),
    );
  }
}

function stateOf({ regExp }: PasswordRule, text: string): PasswordRuleState {
  if (!text) return PasswordRuleState.untouched;
  return text.search(regExp) < 0 ? PasswordRuleState.uncorrected : PasswordRuleState.corrected;
}
