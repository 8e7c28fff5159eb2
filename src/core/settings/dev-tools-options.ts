export interface DevToolsRecord {
  isDevToolsOn?: boolean;
  description?: string;
}

/** Whether the developer showcase can be opened. */
export class DevToolsOptions {
  static readonly Instance = new DevToolsOptions();

  IsDevToolsOn = true;
  Description = '';

  static setOptions(options?: DevToolsRecord | null): void {
    DevToolsOptions.Instance.setOptions(options);
  }

  setOptions(options?: DevToolsRecord | null): void {
    // A file written by hand may hold "false" as a text, which must not count as true or false.
    if (typeof options?.isDevToolsOn === 'boolean') this.IsDevToolsOn = options.isDevToolsOn;
    if (typeof options?.description === 'string') this.Description = options.description;
  }
}
