import { Component, computed, inject, ViewEncapsulation } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { UserInfoModel } from '@bank/auth/model/user-info-model';
import { UserService } from '@bank/auth/user.service';

/** Greets the client by first name. */
@Component({
  selector: 'user-data',
  template: `
    @if (firstName(); as name) {
      <div class="user-data__badge" aria-hidden="true">{{ name[0] }}</div>
      <p class="user-data__name">{{ name }}</p>
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class UserDataComponent {
  private readonly _user = inject(UserService);
  private readonly _info = toSignal(this._user._userInfo$);
  protected readonly firstName = computed(() => new UserInfoModel(this._info()).FirstName);

  constructor() {
    this._user.resetUserInfo();
  }
}
