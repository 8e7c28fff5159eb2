import { demoClients } from '../../sandbox/demo-clients.ts';

/** What a newcomer needs to know once the application is served. */
export function tell(url: string): void {
  const clients = demoClients.map(
    ({ login, password, about }) => `  ${`${login} / ${password}`.padEnd(22)}  ${about}`,
  );
  console.log(`
The application is open at ${url}
On an emulated phone:      ${url}/?phone=android

Demo clients:
${clients.join('\n')}

One-time codes appear right here. Ctrl+C ends the bank.
`);
}
