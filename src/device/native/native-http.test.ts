/*
 * Checks what the native client hands to the plugin and what it makes of the replies, for both
 * platforms. Each test replaces `fetch` with a prepared reply, sends a variation of one request,
 * and then looks at either the arguments of the last call or the reply returned.
 */
import { DeviceFacts } from '../device-facts';
import { NativeRequest } from '../native-http';
import { CapacitorNativeHttp } from './native-http';

const REQUEST: NativeRequest = {
  url: 'https://chat.example/files',
  method: 'POST',
  headers: { Authorization: 'Bearer 1' },
  body: null,
  responseType: 'text',
  withCredentials: false,
};

// Without a phone the plugin sends by `fetch`.
describe('CapacitorNativeHttp', () => {
  // The client reads nothing but the platform from these facts, so the cast is enough.
  const http = new CapacitorNativeHttp({ platform: 'android' } as DeviceFacts);

  it('puts nothing into a request without a body', async () => {
    const fetched = vi.spyOn(globalThis, 'fetch').mockResolvedValue(new Response('{}'));
    await http.send(REQUEST);
    expect(fetched.mock.lastCall?.[1]?.body).toBeUndefined();
  });

  it('sends files as the parts of a form', async () => {
    const fetched = vi.spyOn(globalThis, 'fetch').mockResolvedValue(new Response('{}'));
    const body = new FormData();
    body.append('fileUpload', new File(['text'], 'note.txt'));
    await http.send({ ...REQUEST, body });
    expect(fetched.mock.lastCall?.[1]?.body).toBeInstanceOf(FormData);
  });

  it("gives Android the bytes of a file's Russian name", async () => {
    vi.spyOn(globalThis, 'fetch').mockResolvedValue(new Response('{}'));
    const body = new FormData();
    body.append('fileUpload', new File(['text'], 'Я.txt'));
    // Watched only after the test has added its own file, so the last call recorded is the
    // plugin's.
    const parts = vi.spyOn(FormData.prototype, 'append');
    await http.send({ ...REQUEST, body });
    // "Я" is the two bytes D0 AF in UTF-8, and each of them becomes a letter of its own.
    expect(parts.mock.lastCall?.[1]).toMatchObject({ fileName: '\u00d0\u00af.txt' });
  });

  it('puts the fields of a reply in order again that an iPhone has mixed', async () => {
    const iPhone = new CapacitorNativeHttp({ platform: 'ios' } as DeviceFacts);
    // Numbers are compared as numbers, so COL2 comes before COL10. By the alphabet "Не согласен"
    // would come first, but a name that begins with a no goes behind the others.
    const mixed = '{"rows":[{"COL10":"c","COL2":{"Не согласен":"0","Согласен":"1"},"COL1":null}]}';
    const headers = { 'Content-Type': 'application/json' };
    vi.spyOn(globalThis, 'fetch').mockResolvedValue(new Response(mixed, { headers }));
    const { body } = await iPhone.send(REQUEST);
    // Compared as text, since `toEqual` doesn't look at the order of fields.
    expect(JSON.stringify(body)).toBe(
      '{"rows":[{"COL1":null,"COL2":{"Согласен":"1","Не согласен":"0"},"COL10":"c"}]}',
    );
  });

  it('takes an empty reply for empty, whatever words an iPhone puts in its place', async () => {
    const iPhone = new CapacitorNativeHttp({ platform: 'ios' } as DeviceFacts);
    const words = JSON.stringify('The data couldn’t be read');
    // The length of 0 decides, although the body does hold words.
    const headers = { 'Content-Type': 'application/json', 'Content-Length': '0' };
    vi.spyOn(globalThis, 'fetch').mockResolvedValue(new Response(words, { headers }));
    expect((await iPhone.send(REQUEST)).body).toBe('');
  });

  it("knows a file's refusal from a lost connection", async () => {
    // This page is no Base64. An error thrown while reading it would end in the `catch` of `send`
    // and turn the 404 into `Broken`.
    const refusal = new Response('<h1>Not found</h1>', { status: 404 });
    vi.spyOn(globalThis, 'fetch').mockResolvedValue(refusal);
    const reply = await http.send({ ...REQUEST, method: 'GET', responseType: 'blob' });
    expect(reply.status).toBe(404);
  });
});
