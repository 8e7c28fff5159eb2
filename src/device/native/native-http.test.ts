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
  it('sends files as the parts of a form', async () => {
    const fetched = vi.spyOn(globalThis, 'fetch').mockResolvedValue(new Response('{}'));
    const body = new FormData();
    body.append('fileUpload', new File(['text'], 'note.txt'));
    await new CapacitorNativeHttp().send({ ...REQUEST, body });
    expect(fetched.mock.lastCall?.[1]?.body).toBeInstanceOf(FormData);
  });
});
