import { Component, input, ViewEncapsulation } from '@angular/core';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { SanitizeHtmlPipe } from '@bank/ui-kit/pipes/sanitize-html.pipe';
import { SelectOption } from '../select-field';

/** The entry that stands for opening an account; the form puts it among the items. */
export function isNewAccount({ Name }: SelectOption): boolean {
  return Name === 'Новый счет для выпуска карты';
}

/** An account that a card can be linked to, in the field and in its list: title, number, balance. */
@Component({
  selector: 'card-account',
  imports: [SanitizeHtmlPipe, SvgComponent],
  template: `
    @let account = option();
    <tv-svg
      class="card-account__icon"
      [iconPath]="
        isNewAccount(account) ? 'sprite.svg#new-card-control' : 'sprite.svg#product-control'
      "
    />
    <span class="card-account__text">
      <span [innerHTML]="account.Name | sanitizeHtml"></span>
      @if (account.Description) {
        <span class="card-account__balance">{{ account.Description }}</span>
      }
      @if (account.Value) {
        <span class="card-account__number">{{ account.Value }}</span>
      }
    </span>
  `,
  styleUrl: './card-account.scss',
  encapsulation: ViewEncapsulation.None,
  host: { class: 'card-account' },
})
export class CardAccount {
  readonly option = input.required<SelectOption>();
  protected readonly isNewAccount = isNewAccount;
}
