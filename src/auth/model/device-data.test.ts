/*
 * Runs user agent strings through `parseUserAgent` and `deviceData` together, and checks the name,
 * system, version and type number that a sign-in would send. It also checks that the serial number
 * stays the same between calls.
 */
import { deviceData } from './device-data';
import { parseUserAgent } from './user-agent';

describe('what a sign-in tells about the device', () => {
  // "Mobile" is left out of this shared tail because it tells a phone from a tablet: the Android
  // row without it expects type 2.
  const chrome = 'AppleWebKit/537.36 (KHTML, like Gecko) Chrome/140.0.0.0';

  it.each([
    [
      `(Linux; Android 14; SM-S918B Build/UP1A; wv) ${chrome} Mobile`,
      'SM-S918B',
      'Android',
      '14',
      1,
    ],
    [`(Linux; Android 10; K) ${chrome} Mobile`, 'defDevice', 'Android', '10', 1],
    [`(Linux; Android 13; Pixel Tablet) ${chrome}`, 'Pixel Tablet', 'Android', '13', 2],
    ['(iPhone; CPU iPhone OS 17_5_1 like Mac OS X) Mobile', 'Apple iPhone', 'iOS', '17.5.1', 1],
    ['(iPad; CPU OS 16_6 like Mac OS X) Mobile', 'Apple iPad', 'iOS', '16.6', 2],
    [`(Windows NT 10.0; Win64; x64) ${chrome}`, 'Windows 10.0 Chrome 140', 'Windows', '10.0', 5],
    ['(SMART-TV; Linux; Tizen 6.0)', 'defDevice', 'GNU/Linux', undefined, 5],
    ['', 'defDevice', 'defOS', undefined, 5],
  ])('%s', (agent, deviceName, deviceOS, deviceOSVersion, deviceType) => {
    const data = deviceData(parseUserAgent(`Mozilla/5.0 ${agent}`));
    // Only the four named fields are compared; the serial number and the application version may
    // be anything.
    expect(data).toMatchObject({ deviceName, deviceOS, deviceOSVersion, deviceType });
  });

  it('names the same serial number every time', () => {
    const serial = () => deviceData(parseUserAgent())['deviceSerialNumber'];
    expect(serial()).toMatch(/^[\da-f-]{36}$/);
    expect(serial()).toBe(serial());
  });
});
