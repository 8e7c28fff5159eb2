import { AppOptions } from '@bank/core/settings/app-options';

/** How clients name themselves. */
export enum LoginType {
  phone = 'phone',
  login = 'login',
}

export interface LoginDto {
  /** A login name, or the ten digits of a phone number. */
  login: string;
  password: string;
  rememberMe?: boolean;
}

export class LoginModel {
  Login = '';
  Password = '';
  RememberMe = false;

  createDefault(): void {
    this.Login = AppOptions.Instance.DefaultLogin ?? '';
    this.Password = AppOptions.Instance.DefaultPassword ?? '';
  }

  toDto(): LoginDto {
    return { login: this.Login, password: this.Password, rememberMe: this.RememberMe };
  }
}
