import { bankAddress } from '@bank/core/requests/bank-address';
import { EndpointConfig } from '@bank/core/requests/endpoint-config';

/** The tariffs of all accounts and cards. */
export function tariffAddress(): string {
  return bankAddress('resources/Documents/Tariff.pdf');
}

/** One of the application's own pictures. */
export function defaultPicture(name: string): string {
  return `${EndpointConfig.ContentPath}defaultImg/${name}`;
}
