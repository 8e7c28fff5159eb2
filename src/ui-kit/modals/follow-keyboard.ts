/** Changes smaller than this come from the browser's own bars, in px. */
const KEYBOARD_MIN = 120;

/**
 * Tells styles, as `--keyboard-height`, how much of the page the phone's keyboard covers. Most
 * browsers make the page smaller instead; there it stays 0.
 */
export function followKeyboard(element: HTMLElement): () => void {
  const view = window.visualViewport;
  if (!view) return () => {};
  const update = (): void => {
    const page = document.documentElement.clientHeight;
    const covered = page - view.height * view.scale - view.offsetTop;
    const height = covered > KEYBOARD_MIN ? covered : 0;
    element.style.setProperty('--keyboard-height', `${height}px`);
  };
  view.addEventListener('resize', update);
  view.addEventListener('scroll', update);
  return () => {
    view.removeEventListener('resize', update);
    view.removeEventListener('scroll', update);
  };
}
