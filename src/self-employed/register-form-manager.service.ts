import { inject, Service } from '@angular/core';
import { forkJoin, map, Observable } from 'rxjs';
import { ClientBaseInfoModel } from '@bank/auth/model/client-base-info-model';
import { UserService } from '@bank/auth/user.service';
import { EmptyErrorText } from '@bank/core/requests/http-error';
import { SelfEmployedRegisterFormModel } from './model/register-form-model';
import { SelfEmployedService } from './self-employed.service';

/** Makes the form of a registration, and explains why one was turned down. */
@Service()
export class SelfEmployedRegisterFormManagerService {
  private readonly _service = inject(SelfEmployedService);
  private readonly _user = inject(UserService);

  createBecomeModel(readonly = false): Observable<SelfEmployedRegisterFormModel> {
    return forkJoin([
      this._user.getClientBaseInfo(),
      this._service.getRegionList(),
      this._service.getActivitiesList(),
      this._user.getUserInfo(),
    ]).pipe(
      map(([info, regions, activities, { CustomerId }]) => {
        const client = new ClientBaseInfoModel(info);
        return new SelfEmployedRegisterFormModel(client, regions, activities, CustomerId, readonly);
      }),
    );
  }

  /** The same form, filled with what the client is registered with. */
  createBecomeInfoModel(readonly = false): Observable<SelfEmployedRegisterFormModel> {
    return forkJoin([this.createBecomeModel(readonly), this._service.getuserbankStatus(true)]).pipe(
      map(([form, status]) => {
        if (status) form.showStatus(status);
        return form;
      }),
    );
  }

  getErrorByCode(code: string): Observable<string> {
    return this._service
      .getRejectionReasonsList()
      .pipe(
        map(
          (reasons) =>
            reasons?.codes?.find((reason) => reason.code === code)?.description ?? EmptyErrorText,
        ),
      );
  }
}
