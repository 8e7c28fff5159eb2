/** What the bank has sent to a client's phone. */
export interface Message {
  to: string;
  kind: 'sms' | 'push';
  text: string;
  at: string;
}
