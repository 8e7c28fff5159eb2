/** Says in place of the splash that the application could not start; a tap brings the splash back and tries again. */
export function showStartFailure(tryAgain: () => void): void {
  // The page itself holds the message, for the case that no script comes.
  const message = document.querySelector<HTMLElement>('.splash__failure');
  const button = message?.querySelector('button');
  if (!message || !button) return;
  message.hidden = false;
  button.onclick = () => {
    message.hidden = true;
    tryAgain();
  };
}
