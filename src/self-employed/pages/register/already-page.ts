import { Component, ViewEncapsulation } from '@angular/core';
import { RegisterTab, SelfEmployedRegisterPageBase } from './register-page-base';
import { RegisterPageParts } from './register-page-parts';

/** Connects the bank to a registration that the client has already. */
@Component({
  imports: [RegisterPageParts],
  templateUrl: './register-page.html',
  encapsulation: ViewEncapsulation.None,
})
export class SelfEmployedAlreadyPageComponent extends SelfEmployedRegisterPageBase {
  protected readonly tab: RegisterTab = 'already';
  protected readonly buttonTitle = 'Подключить сервис';
  protected readonly fields = ['Inn', 'Phone', 'Region', 'Activities'];
}
