import { hashPassword } from './hash-password';

// Expected values come from the openssl command line.
it.each([
  ['secret', undefined, undefined, '5ebe2294ecd0e0f08eab7690d2a6ee69'],
  ['secret', 'md5', 'c2FsdA==', '0b03c1839d09a41231bc6f726750d040'],
  [
    'secret',
    'SHA-256',
    'c2FsdA==',
    '7e29f087c2c4947e3390fe2ab3e776ee4044f0d08bf5e82e5d263f2d15b8030a',
  ],
  // One byte a letter: the low eight bits of each.
  ['Да', 'MD5', undefined, 'a37ec2824bff7b7b403d4553739f846f'],
])('%s by %s with the salt %s', (text, algorithm, salt, digest) => {
  expect(hashPassword(text, algorithm, salt)).toBe(digest);
});

it('refuses an algorithm that it does not know', () => {
  expect(() => hashPassword('secret', 'crc32')).toThrow();
});
