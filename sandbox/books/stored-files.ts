import { randomUUID } from 'node:crypto';

export interface StoredFile {
  id: string;
  /** The only client who may fetch it. */
  client: string;
  name: string;
  /** The kind of document, as "CREDITCASE_ANKETA". */
  type: string;
  /** A document of the bank's own may be left to be made when it is asked for. */
  content: Buffer | (() => Promise<Buffer>);
  /** The scan session of a passport's page. */
  scanId?: string;
}

/** The core system's files, of all areas. */
export class StoredFiles {
  private readonly _files = new Map<string, StoredFile>();

  /** Keeps a file, in place of one with its identifier, and gives that identifier. */
  put({ id = randomUUID(), ...file }: Omit<StoredFile, 'id'> & { id?: string }): string {
    this._files.set(id, { ...file, id });
    return id;
  }

  get(client: string, id: string): StoredFile | undefined {
    const file = this._files.get(id);
    return file?.client === client ? file : undefined;
  }

  /** A client's files, the oldest first. */
  of(client: string): StoredFile[] {
    return [...this._files.values()].filter((file) => file.client === client);
  }
}
