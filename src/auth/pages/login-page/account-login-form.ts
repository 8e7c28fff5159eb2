import { Component, DestroyRef, inject, input, OnInit } from '@angular/core';
import { viewChildren, ViewEncapsulation } from '@angular/core';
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
    <text-control [model]="form.Password" [form]="form.Form" />
  `,
  encapsulation: ViewEncapsulation.None,
})
export class AccountLoginFormComponent implements OnInit {
  readonly model = input.required<LoginFormModel>();

  protected readonly LoginType = LoginType;
  private readonly _fields = viewChildren(TextControl);
  private readonly _destroy = inject(DestroyRef);

  ngOnInit(): void {
    this.model()
      .formValueChanges()
      .pipe(takeUntilDestroyed(this._destroy))
      .subscribe(() => this.readFields());
  }

  /** A password keeper may fill the inputs without telling anybody. */
  readFields(): void {
    for (const field of this._fields()) field.readFilled();
  }
}
