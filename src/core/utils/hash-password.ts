import { md5, sha1 } from '@noble/hashes/legacy.js';
import { sha224, sha256, sha384, sha512 } from '@noble/hashes/sha2.js';
import { bytesToHex } from '@noble/hashes/utils.js';

const digests = { md5, sha1, sha224, sha256, sha384, sha512 };

/**
 * The digest, in lower-case hexadecimal, by which the bank checks a typed password. The bank names
 * the algorithm ("MD5", "SHA-256") and the salt, which is Base64.
 */
export function hashPassword(text: string, algorithm = 'md5', salt?: string | null): string {
  const name = algorithm.toLowerCase().replace(/[^a-z0-9]/g, '');
  if (!Object.hasOwn(digests, name)) throw new Error(`Unknown digest: ${algorithm}`);
  const salted = salt ? `${text}{${atob(salt)}}` : text;
  // One byte a character: its low eight bits.
  const bytes = Uint8Array.from({ length: salted.length }, (_, index) => salted.charCodeAt(index));
  return bytesToHex(digests[name as keyof typeof digests](bytes));
}
