import { SettingsLoader } from '../settings/settings-loader';
import { EndpointConfig } from './endpoint-config';
import { HttpError } from './http-error';

/**
 * Whether the bank no longer knows the session. The services beside the bank answer for themselves;
 * only the payments to vendors carry the bank's session.
 */
export function isSessionLost({ StatusCode, ErrorText, Url }: HttpError): boolean {
  // The suggestions may stand below the bank's own address.
  if (Url && absolute(Url).startsWith(absolute(EndpointConfig.Suggestions))) return false;
  if (StatusCode === 400) return ErrorText === 'Unknown session';
  if (StatusCode !== 401) return false;
  const { vendorsApiEndPoint } = SettingsLoader.Instance;
  return [EndpointConfig.BasePathWithoutJson, vendorsApiEndPoint].some(
    (base) => base && absolute(Url ?? '').startsWith(absolute(base)),
  );
}

function absolute(url: string): string {
  return new URL(url, document.baseURI).href;
}
