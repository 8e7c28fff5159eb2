import { Component, DestroyRef, inject, input, OnInit } from '@angular/core';
import { viewChild, ViewEncapsulation } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { TextControl } from '@bank/forms/controls/text-control/text-control';
import { LoginFormModel } from '../../model/login-form-model';
import { LoginType } from '../../model/login-model';

/** The field that names the client, and the password. */
@Component({
  selector: 'account-login-form',
  imports: [TextControl],
  template: `
    @let form = model();
    @if (form.loginType === LoginType.phone) {
      <text-control [model]="form.PhoneNumber" [form]="form.Form" />
    } @else {
      <text-control [model]="form.Login" [form]="form.Form" />
    }
    <text-control #password [model]="form.Password" [form]="form.Form" />
  `,
  encapsulation: ViewEncapsulation.None,
})
export class AccountLoginFormComponent implements OnInit {
  readonly model = input.required<LoginFormModel>();

  protected readonly LoginType = LoginType;
  private readonly _password = viewChild.required<TextControl>('password');
  private readonly _destroy = inject(DestroyRef);

  ngOnInit(): void {
    this.model()
      .formValueChanges()
      .pipe(takeUntilDestroyed(this._destroy))
      .subscribe(() => this.readPassword());
  }

  /** A password keeper may fill the input without telling anybody. */
  readPassword(): void {
    const shown = this._password().input()?.nativeElement.value;
    const { Password } = this.model();
    if (shown !== undefined && shown !== (Password.getValue() ?? '')) Password.setValue(shown);
  }
}
