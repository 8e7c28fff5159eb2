export interface ReaderThread {
  readonly port: Worker;
  /** Fails when the thread's script has not come, and never ends otherwise. */
  readonly broken: Promise<never>;
}

let thread: ReaderThread | undefined;

/** The one thread that parses PDF files. It stands apart from the reader, so that both can load side by side. */
export function readerThread(): ReaderThread {
  if (thread) return thread;
  const port = new Worker(new URL('./read.worker', import.meta.url), { type: 'module' });
  const broken = new Promise<never>((_, reject) =>
    port.addEventListener('error', (event) => {
      event.preventDefault();
      // The next document tries anew.
      thread = undefined;
      reject(new TypeError('The module script of the reader has not come'));
    }),
  );
  broken.catch(() => undefined);
  return (thread = { port, broken });
}
