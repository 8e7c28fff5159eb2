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
    const parts = vi.spyOn(FormData.prototype, 'append');
    await http.send({ ...REQUEST, body });
    expect(parts.mock.lastCall?.[1]).toMatchObject({ fileName: '\u00d0\u00af.txt' });
  });

  it("knows a file's refusal from a lost connection", async () => {
    const refusal = new Response('<h1>Not found</h1>', { status: 404 });
    vi.spyOn(globalThis, 'fetch').mockResolvedValue(refusal);
    const reply = await http.send({ ...REQUEST, method: 'GET', responseType: 'blob' });
    expect(reply.status).toBe(404);
  });
});
