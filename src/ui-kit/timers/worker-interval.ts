import { interval, Observable, Subscription } from 'rxjs';

/** Ticks from a worker, whose clock the browser doesn't slow down in the background. */
export function workerInterval(period: number): Observable<unknown> {
  return new Observable((subscriber) => {
    const ticks = new Subscription();
    const tickHere = (): void => {
      ticks.add(interval(period).subscribe(subscriber));
    };
    if (typeof Worker === 'undefined') {
      tickHere();
      return ticks;
    }
    const address = URL.createObjectURL(
      new Blob([`setInterval(() => postMessage(0), ${period})`], { type: 'text/javascript' }),
    );
    const worker = new Worker(address);
    worker.onmessage = () => subscriber.next(undefined);
    // A web view may forbid such workers.
    worker.onerror = tickHere;
    ticks.add(() => {
      worker.terminate();
      URL.revokeObjectURL(address);
    });
    return ticks;
  });
}
