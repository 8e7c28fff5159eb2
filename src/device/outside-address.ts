/** Whether an address may be handed to another application: one that carries a script or a page of its own may not. */
export function isOutsideAddress(address: string): boolean {
  try {
    return !/^(javascript|data|vbscript|blob|file):$/.test(new URL(address).protocol);
  } catch {
    return false;
  }
}
