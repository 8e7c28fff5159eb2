/*
 * Checks that an address opened without a target is percent-encoded and keeps its query.
 */
import { NativeInAppBrowser } from './native-browsers';

// Without a phone the plugin opens a window.
it('hands over an address without Russian letters, which older iPhones refuse', async () => {
  const opened = vi.fn();
  vi.stubGlobal('open', opened);
  new NativeInAppBrowser().open('https://shop.example/Чай?subid=7');
  // `open` returns nothing to wait for, so the test asks repeatedly until the call has come.
  await vi.waitFor(() =>
    expect(opened).toHaveBeenCalledExactlyOnceWith(
      'https://shop.example/%D0%A7%D0%B0%D0%B9?subid=7',
      '_blank',
    ),
  );
});
