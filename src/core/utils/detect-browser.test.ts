/*
 * Checks the name and main version read from typical user agents, including browsers that also
 * name Chrome.
 */
import { detectBrowser } from './detect-browser';

const engine =
  'Mozilla/5.0 (Linux; Android 14) AppleWebKit/537.36 (KHTML, like Gecko) Chrome/126.0.0.0';

// "Version/17" wins over "Safari/604", and Trident 7 takes its 11 from "rv:", while an agent with
// MSIE is matched there first.
it.each([
  [`${engine} Mobile Safari/537.36`, 'Chrome', '126'],
  [`${engine} Safari/537.36 OPR/112.0`, 'Opera', '112'],
  [`${engine} YaBrowser/24.6 Safari/537.36`, 'YandexBrowser', '24'],
  [
    'Mozilla/5.0 (iPhone) AppleWebKit/605.1.15 Version/17.5 Mobile/15E148 Safari/604.1',
    'Safari',
    '17',
  ],
  ['Mozilla/5.0 (X11; rv:127.0) Gecko/20100101 Firefox/127.0', 'Firefox', '127'],
  ['Mozilla/5.0 (compatible; MSIE 10.0; Windows NT 6.2; Trident/6.0)', 'InternetExplorer', '10'],
  ['Mozilla/5.0 (Windows NT 10.0; Trident/7.0; rv:11.0) like Gecko', 'InternetExplorer', '11'],
])('%s', (userAgent, name, version) => {
  expect(detectBrowser(userAgent)).toEqual({ name, version });
});
