export interface DemoClient {
  login: string;
  password: string;
  /** What this client is good for, in one line for the terminal. */
  about: string;
}

/** Whoever may sign in to the stand-in bank. */
export const demoClients: readonly DemoClient[] = [
  {
    login: 'demo',
    password: 'Demo-2026',
    about: 'счета в рублях и долларах, карты, вклады, кредит и ипотека',
  },
  { login: 'second', password: 'Second-2026', about: 'один счёт и одна карта' },
  { login: 'novice', password: 'Novice-2026', about: 'ещё без счетов' },
  {
    login: 'temporary',
    password: 'Temporary-2026',
    about: 'временный пароль: при входе выбирается новый',
  },
];
