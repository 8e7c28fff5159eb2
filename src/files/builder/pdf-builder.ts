import { Service } from '@angular/core';
import { Bytes } from '../file-content';
import { PdfDefinition } from './pdf-definition';
import { BuildReply, BuildRequest, pack } from './posted-definition';

/** Makes PDF files of definitions, off the page's thread. Library and fonts come with the first one. */
@Service()
export class PdfBuilder {
  private readonly _waiting = new Map<number, (bytes?: Bytes) => void>();
  private _worker?: Worker;
  private _lastId = 0;

  /** The definition stays as it is. Fails when it cannot be built, or the library has not come. */
  async build(source: PdfDefinition): Promise<Bytes> {
    const { definition, pictures } = pack(source);
    const id = ++this._lastId;
    const worker = (this._worker ??= this._start());
    const built = new Promise<Bytes | undefined>((answer) => this._waiting.set(id, answer));
    try {
      const base = document.baseURI;
      worker.postMessage({ id, definition, pictures, base } satisfies BuildRequest);
      const bytes = await built;
      if (bytes) return bytes;
      // A worker remembers that its library has not come, and would never ask again.
      if (this._waiting.size === 1) this._drop(worker);
      throw new Error('The document could not be built');
    } finally {
      this._waiting.delete(id);
    }
  }

  private _start(): Worker {
    const worker = new Worker(new URL('./build.worker', import.meta.url), { type: 'module' });
    worker.onmessage = ({ data }: MessageEvent<BuildReply>) =>
      this._waiting.get(data.id)?.(data.bytes);
    worker.onerror = (event) => {
      event.preventDefault();
      this._drop(worker);
      for (const answer of this._waiting.values()) answer();
    };
    return worker;
  }

  /** The next document tries anew. */
  private _drop(worker: Worker): void {
    worker.terminate();
    if (this._worker === worker) this._worker = undefined;
  }
}
