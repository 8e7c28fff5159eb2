import { Component, ViewEncapsulation } from '@angular/core';
import { RegisterTab, SelfEmployedRegisterPageBase } from './register-page-base';
import { RegisterPageParts } from './register-page-parts';

/** Asks the tax service to register the client as self-employed. */
@Component({
  imports: [RegisterPageParts],
  templateUrl: './register-page.html',
  encapsulation: ViewEncapsulation.None,
})
export class SelfEmployedBecomePageComponent extends SelfEmployedRegisterPageBase {
  protected readonly tab: RegisterTab = 'become';
  protected readonly buttonTitle = 'Зарегистрироваться';
  protected readonly fields = ['Inn', 'Phone', 'Region', 'Activities'];
}
