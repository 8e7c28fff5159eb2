/** After so many ms what has not come counts as failed, and the client may ask again. */
export const GIVE_UP_AFTER = 30_000;
