/** The signs of which a new password needs one, as the inside of a character class. */
export const PASSWORD_SIGNS = "!@$%^:?'()+,_{|}~`\\-./;[\\]=";

/** Latin letters of both cases, a digit and a sign, eight characters or more, and nothing from А to я. */
export const PASSWORD_RULE = new RegExp(
  `^(?=.*[a-z])(?=.*[A-Z])(?=.*\\d)(?=.*[${PASSWORD_SIGNS}])(?!.*[А-я]).{8,}$`,
);
