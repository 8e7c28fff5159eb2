import { RegisterNotice } from '../../widgets/register-notice/register-notice';

export const IDENTIFICATION_FAILED = 'Ошибка получения данных от ЕСИА. Попробуйте повторить позже';

/** Why the search for a client, though there is a `Result`, ends the registration, by its `Code`. */
export const FOUND_NOTICES: Partial<Record<number, string>> = {
  100: 'Вы уже являетесь клиентом Банка “ЛЮВ” (АО). Перейдите на страницу входа и введите логин и пароль для входа в ЛЮВ-Direct. В случае, если Вы забыли логин или пароль, нажмите на кнопку “Забыли пароль“',
  500: 'Ошибка получения данных. Необходимо обратиться в отделение Банка',
};

export const BrowserNotice: RegisterNotice = {
  Title: 'Уважаемый клиент!',
  Btn: true,
  Text: `<p>В соответствии с Федеральным законом от 31.12.2017 № 482-ФЗ биометрические персональные данные, которые передаются через Интернет для идентификации без личного присутствия, должны быть защищены шифровальными средствами от угроз, перечисленных в приказе ФСБ России от 10.07.2014 № 378. Рекомендуем пользоваться браузером, который поддерживает российские криптографические алгоритмы ГОСТ.</p>
<p>Скачать такой браузер можно по следующим ссылкам:</p>
<ul>
<li><b>Спутник (Ростелеком)</b>: <a href="https://sputnik-lab.com/">скачать</a></li>
<li><b>Яндекс Браузер</b>: <a href="https://browser.yandex.ru/">скачать</a></li>
<li><b>Настройка Яндекс Браузера</b>: <a href="https://browser.yandex.ru/help/">открыть справку</a></li>
<li><b>КриптоПро FOX</b>: <a href="https://www.cryptopro.ru/products/cpfox">скачать</a></li>
</ul>`,
};
