import { StorageService } from '@bank/core/storage/storage.service';

const CLOSED = 'TAB_CLOSED';

/**
 * Whether this tab was closed and is open again, alone or with its whole window: browsers give it its
 * storage back, perhaps for the next one at this computer. A step back from another site starts in the
 * same way, but its history has grown by that site. Neither a duplicated tab nor one that the browser
 * has dropped for want of memory was told that it closes. To be asked once, at the start.
 */
export function wasClosed(): boolean {
  const storage = new StorageService();
  const [start] = performance.getEntriesByType('navigation') as PerformanceNavigationTiming[];
  const entries = storage.getValue<number>(CLOSED) ?? 0;
  storage.reset(CLOSED);
  // A reload closes the page, too. One that the browser keeps for a step back lives on.
  addEventListener(
    'pagehide',
    ({ persisted }) => persisted || storage.setValue(CLOSED, history.length),
  );
  return start?.type === 'back_forward' && history.length <= entries;
}
