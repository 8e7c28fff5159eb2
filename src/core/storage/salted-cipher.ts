import { cbc } from '@noble/ciphers/aes.js';
import { md5 } from '@noble/hashes/legacy.js';

/** Begins every text enciphered with a passphrase in OpenSSL's form; an eight-byte salt follows. */
const MARKER = new TextEncoder().encode('Salted__');
const SALT_LENGTH = 8;

/** AES-256-CBC with a passphrase, as `openssl enc -aes-256-cbc -md md5 -a -A` writes it. */
export function encipher(
  text: string,
  passphrase: string,
  salt = crypto.getRandomValues(new Uint8Array(SALT_LENGTH)),
): string {
  const { key, vector } = derive(passphrase, salt);
  const cipher = cbc(key, vector).encrypt(new TextEncoder().encode(text));
  return btoa(String.fromCharCode(...MARKER, ...salt, ...cipher));
}

/** Fails for a damaged text and, as a rule, for another passphrase. */
export function decipher(text: string, passphrase: string): string {
  const bytes = Uint8Array.from(atob(text), (character) => character.charCodeAt(0));
  if (!MARKER.every((byte, index) => bytes[index] === byte)) throw new Error('Not enciphered');
  const start = MARKER.length + SALT_LENGTH;
  const { key, vector } = derive(passphrase, bytes.subarray(MARKER.length, start));
  const plain = cbc(key, vector).decrypt(bytes.subarray(start));
  return new TextDecoder('utf-8', { fatal: true }).decode(plain);
}

/** Key and vector are cut from a chain of digests, each over the one before, the passphrase and the salt. */
function derive(passphrase: string, salt: Uint8Array): { key: Uint8Array; vector: Uint8Array } {
  const secret = [...new TextEncoder().encode(passphrase), ...salt];
  const chain: number[] = [];
  for (let last: number[] = []; chain.length < 48; chain.push(...last)) {
    last = [...md5(Uint8Array.from([...last, ...secret]))];
  }
  return { key: Uint8Array.from(chain.slice(0, 32)), vector: Uint8Array.from(chain.slice(32)) };
}
