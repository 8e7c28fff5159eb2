import { log } from '@bank/core/diagnostics/log';

/** Fetches the payments tab while the client looks at the balances: its first visit then waits for the bank only. */
export function start(): void {
  import('./payment.routes').catch(log);
}
