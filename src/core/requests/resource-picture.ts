import { EndpointConfig } from './endpoint-config';

/** A picture on the bank's server as a value for `background-image`; nothing without a path. */
export function resourcePicture(path: string | null | undefined): string | undefined {
  return path ? `url(${EndpointConfig.BasePathWithoutJson}${path})` : undefined;
}
