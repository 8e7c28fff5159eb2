/** After so many ms what has not come counts as failed, and the client may ask again. */
export const GIVE_UP_AFTER = 30_000;

/** So long the bank may need for a document. A phone waits for nothing longer either. */
export const DOCUMENT_PATIENCE = 60_000;
