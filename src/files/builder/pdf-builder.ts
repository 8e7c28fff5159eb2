import { Service } from '@angular/core';
import { Bytes } from '../file-content';
import { PdfDefinition } from './pdf-definition';
import { BuildReply, BuildRequest, FONT, pack } from './posted-definition';

/** Makes PDF files of definitions, off the page's thread. Library and fonts come with the first one. */
@Service()
export class PdfBuilder {
  private readonly _waiting = new Map<number, (bytes?: Bytes) => void>();
  /** Fonts and pictures, by their path. */
  private readonly _files = new Map<string, Bytes>();
  private _worker?: Worker;
  private _lastId = 0;

  /** The definition stays as it is. Fails when it cannot be built, or the library has not come. */
  async build(source: PdfDefinition): Promise<Bytes> {
    const { definition, pictures } = pack(source);
    const id = ++this._lastId;
    // The library starts while its fonts are on their way.
    const worker = (this._worker ??= this._start());
    const built = new Promise<Bytes | undefined>((answer) => this._waiting.set(id, answer));
    try {
      const paths = [FONT.normal, FONT.bold, ...pictures];
      const files = await Promise.all(paths.map((path) => this._file(path)));
      worker.postMessage({ id, definition, files } satisfies BuildRequest);
      const bytes = await built;
      if (!bytes) throw new Error('The document could not be built');
      return bytes;
    } finally {
      this._waiting.delete(id);
    }
  }

  private async _file(path: string): Promise<[string, Bytes]> {
    let content = this._files.get(path);
    if (!content) {
      const reply = await fetch(new URL(`./${path}`, document.baseURI));
      if (!reply.ok) throw new Error(`${path} is missing`);
      content = new Uint8Array(await reply.arrayBuffer());
      this._files.set(path, content);
    }
    return [path, content];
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
