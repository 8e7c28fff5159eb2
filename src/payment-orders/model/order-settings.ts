import { EmptyErrorText, HttpError } from '@bank/core/requests/http-error';
import { xmlTree } from '@bank/core/requests/xml-tree';

type Element = Record<string, unknown>;

const listOf = (node: unknown): unknown[] =>
  node === undefined ? [] : Array.isArray(node) ? node : [node];

const CURRENCIES = ['AllowedCurrencyList', 'Currency'];
const VAT_RATES = ['Fields', 'Common', 'NDS', 'NDS_PERCENTAGE', 'List', 'Item'];

/** The currencies in which payment orders are taken. Fails with an `HttpError` when the settings don't say. */
export function readCurrencies(settings: string): string[] {
  return readCodes(settings, CURRENCIES);
}

export function readVatRates(settings: string): string[] {
  return readCodes(settings, VAT_RATES);
}

function readCodes(settings: string, path: readonly string[]): string[] {
  const way = ['MainConfig', 'ModulesSettings', 'PaymentOrders', ...path.slice(0, -1)];
  let node: unknown = xmlTree(settings);
  for (const name of way) {
    [node] = listOf((node as Element)[name]);
    if (typeof node !== 'object' || !node) throw HttpError.create(EmptyErrorText);
  }
  const items = listOf((node as Element)[path.at(-1) ?? '']) as { '@attributes'?: Element }[];
  return items.map((item) => String(item['@attributes']?.['Code'] ?? ''));
}
