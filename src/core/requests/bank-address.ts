import { EndpointConfig } from './endpoint-config';

/** The address of a file that the bank names by its path; a full address stays as it is. */
export function bankAddress(path: string): string;
export function bankAddress(path: string | undefined): string | undefined;
export function bankAddress(path: string | undefined): string | undefined {
  if (!path) return undefined;
  return /^(https?:|data:)/i.test(path) ? path : EndpointConfig.BasePathWithoutJson + path;
}
