/** Puts a text on the clipboard and tells at once whether it is there. */
export function copyToClipboard(text: string | null | undefined): boolean {
  if (!text) return false;
  const isAppleWebView = /^((?!chrome|android).)*safari|ipad|ipod|iphone/i.test(
    navigator.userAgent,
  );
  if (isAppleWebView) return copySelected(text);
  const legacy = (window as { clipboardData?: { setData(kind: string, text: string): boolean } })
    .clipboardData;
  return legacy ? legacy.setData('Text', text) : copyByEvent(text);
}

/** This web view copies only while something is selected in a field that has the focus. */
function copySelected(text: string): boolean {
  const focused = document.activeElement;
  const area = document.createElement('textarea');
  area.value = text;
  area.readOnly = true;
  area.contentEditable = 'true';
  area.style.cssText = 'position: fixed; top: 0; left: 0; opacity: 0; font-size: 16px';
  document.body.append(area);
  try {
    area.focus({ preventScroll: true });
    area.select();
    // Older iPhones select nothing by the call above.
    area.setSelectionRange(0, text.length);
    return copyByEvent(text);
  } finally {
    area.remove();
    if (focused instanceof HTMLElement) focused.focus({ preventScroll: true });
  }
}

function copyByEvent(text: string): boolean {
  let isPut = false;
  const put = (event: ClipboardEvent): void => {
    event.clipboardData?.setData('text/plain', text);
    event.preventDefault();
    isPut = true;
  };
  document.addEventListener('copy', put, { once: true });
  // A browser may say yes without having asked for the text.
  const copied = document.execCommand('copy') && isPut;
  if (!copied) document.removeEventListener('copy', put);
  return copied;
}
