/** Says in place of the splash that the application could not start; a tap brings the splash back and tries again. */
export function showStartFailure(tryAgain: () => void): void {
  const splash = document.getElementById('splash');
  if (!splash) return;
  const picture = [...splash.childNodes];

  const title = document.createElement('h1');
  title.textContent = 'Не удалось запустить приложение';
  const advice = document.createElement('p');
  advice.textContent = 'Проверьте подключение к интернету и попробуйте ещё раз.';
  const button = document.createElement('button');
  button.type = 'button';
  button.textContent = 'Повторить попытку';
  button.addEventListener('click', () => {
    splash.replaceChildren(...picture);
    tryAgain();
  });

  const message = document.createElement('div');
  message.className = 'splash__failure';
  message.setAttribute('role', 'alert');
  message.append(title, advice, button);
  splash.replaceChildren(message);
}
