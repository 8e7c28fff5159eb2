export type Bytes = Uint8Array<ArrayBuffer>;

export const PDF_TYPE = 'application/pdf';
export const PNG_TYPE = 'image/png';

/** The bytes of a Base64 text. Throws for none, for an empty one and for any other text. */
export function decodeBase64(text: string | null | undefined): Bytes {
  const characters = atob(text ?? '');
  if (!characters) throw new Error('The file is empty');
  const bytes = new Uint8Array(characters.length);
  for (let index = 0; index < bytes.length; index++) bytes[index] = characters.charCodeAt(index);
  return bytes;
}

export function base64toBlob(text: string | null | undefined, type = PDF_TYPE): Blob {
  return new Blob([decodeBase64(text)], { type });
}

/** Whether the bytes begin as a PDF does; readers allow a kilobyte of anything before the mark. */
export function looksLikePdf(bytes: Bytes): boolean {
  return String.fromCharCode(...bytes.subarray(0, 1024)).includes('%PDF-');
}
