/** A browser's own way to take a file, where it has one. */
interface SavingNavigator {
  msSaveOrOpenBlob?(content: Blob, name: string): boolean;
}

/** A download tells nobody when it has read its address. */
const DOWNLOAD_TIME = 60_000;
const CLOSED_CHECK = 1000;

export function downloadInBrowser(content: Blob, name: string): void {
  const href = URL.createObjectURL(content);
  Object.assign(document.createElement('a'), { href, download: name }).click();
  setTimeout(() => URL.revokeObjectURL(href), DOWNLOAD_TIME);
}

/**
 * Shows a PDF in a window of its own, and prints it there when asked to. The window is opened
 * before the content is awaited, while the client's tap still allows it. A blocked one shows nothing.
 */
export async function showInWindow(
  content: Blob | Promise<Blob>,
  name: string,
  { print = false } = {},
): Promise<void> {
  const browser = navigator as SavingNavigator;
  if (browser.msSaveOrOpenBlob) return void browser.msSaveOrOpenBlob(await content, name);

  const opened = window.open('', '_blank');
  let blob: Blob;
  try {
    blob = await content;
  } catch (error) {
    opened?.close();
    throw error;
  }
  if (!opened) return;

  const address = URL.createObjectURL(blob);
  // The window reads its address anew for a reload, a print or a save: it is needed to the end.
  const watch = setInterval(() => {
    if (!opened.closed) return;
    clearInterval(watch);
    URL.revokeObjectURL(address);
  }, CLOSED_CHECK);

  // A frame tells when it has loaded; a window that is sent elsewhere does not.
  const frame = opened.document.createElement('iframe');
  frame.style.cssText = 'position: fixed; inset: 0; width: 100%; height: 100%; border: 0';
  frame.title = opened.document.title = name;
  frame.src = address;
  if (print) frame.onload = () => frame.contentWindow?.print();
  opened.document.body.append(frame);
}
