/*
 * Checks how long a shown document keeps its object address, and that a failed one closes its
 * window. `page` plays the opened window; its detached document is real, so a frame can be
 * appended to it.
 */
import { showInWindow } from './browser-documents';

describe('a document in a window of its own', () => {
  const revokeObjectURL = vi.fn();
  const page = {
    closed: false,
    close: vi.fn(),
    document: document.implementation.createHTMLDocument(),
  };

  beforeEach(() => {
    vi.useFakeTimers();
    vi.stubGlobal('URL', { createObjectURL: () => 'blob:1', revokeObjectURL });
    vi.stubGlobal('open', () => page);
  });
  afterEach(() => {
    vi.useRealTimers();
    vi.unstubAllGlobals();
  });

  it('keeps its address until the window has closed', async () => {
    await showInWindow(new Blob(['%PDF']), 'Договор.pdf', { print: true });
    vi.advanceTimersByTime(600_000);
    expect(revokeObjectURL).not.toHaveBeenCalled();
    page.closed = true;
    // The first check after closing releases the address and stops the interval, so ten minutes of
    // one-second checks still give a single call.
    vi.advanceTimersByTime(600_000);
    expect(revokeObjectURL.mock.calls).toEqual([['blob:1']]);
  });

  it('leaves no empty window behind when it cannot be built', async () => {
    await expect(showInWindow(Promise.reject(new Error('No')), 'Чек')).rejects.toThrow('No');
    expect(page.close).toHaveBeenCalled();
  });
});
