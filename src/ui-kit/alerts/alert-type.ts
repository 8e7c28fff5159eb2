/** A look of an alert: its name for callers and the class on the alert's root. */
export interface AlertType {
  Name: string;
  CssClass: string;
}

/** Reads an alert's `type` input by a block's own list of names. */
export function alertType(block: string, names: readonly string[]): (name: string) => AlertType {
  return (name) => {
    if (!names.includes(name)) throw new Error('Нет типа - нет алерта');
    return { Name: name, CssClass: name === 'default' ? '' : `${block}_${name}` };
  };
}
