/** What the client does after a lost answer about a template: the history does not show it. */
export const UnknownTemplateAdvice = 'Проверьте список шаблонов, прежде чем повторить.';
