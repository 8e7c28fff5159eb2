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
  async build(definition: PdfDefinition): Promise<Bytes> {
    const id = ++this._lastId;
    const request: BuildRequest = { id, base: document.baseURI, definition: pack(definition) };
    (this._worker ??= this._start()).postMessage(request);
    const bytes = await new Promise<Bytes | undefined>((answer) => this._waiting.set(id, answer));
    this._waiting.delete(id);
    if (!bytes) throw new Error('The document could not be built');
    return bytes;
  }

  private _start(): Worker {
    const worker = new Worker(new URL('./build.worker', import.meta.url), { type: 'module' });
    worker.onmessage = ({ data }: MessageEvent<BuildReply>) =>
      this._waiting.get(data.id)?.(data.bytes);
    worker.onerror = (event) => {
      event.preventDefault();
      worker.terminate();
      // The next document tries anew.
      this._worker = undefined;
      for (const answer of this._waiting.values()) answer();
    };
    return worker;
  }
}
