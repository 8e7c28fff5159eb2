// Errors carry numbers, texts, lists or records, as each validator likes.
// eslint-disable-next-line @typescript-eslint/no-explicit-any
type Text = string | ((label: string, error: any) => string);

/** What the client reads for each error key. */
const texts: Record<string, Text> = {
  // Each function below takes the label first and the error second, so an entry that needs only
  // the label leaves the error out.
  required: (label) => `Поле "${label}" обязательно для заполнения`,
  invalidEmailAddress: 'Проверьте правильность ввода E-mail',
  invalidPassword:
    'Пароль должен быть длиной не менее 6 символов и содержать английские буквы и цифры.',
  // The bounds come from the error record: `{ minLength: 6, maxLength: 20 }` reads "не менее 6 и
  // не больше 20 символов".
  invalidMinMaxLength: (label, { minLength, maxLength }) =>
    `Поле "${label}" должно быть не менее ${minLength} и не больше ${maxLength} символов`,
  invalidPinCode: 'Некорректный пин-код',
  invalidPasswordCode: 'Некорректный пароль',
  // `requiredLength` is the property that Angular's own length validators put into their errors.
  minlength: (_, { requiredLength }) => `Минимальная длина ${requiredLength} символов`,
  maxlength: (_, { requiredLength }) => `Максимальная длина ${requiredLength} символов`,
  pattern: 'Неверный формат',
  arrayLength: (label) => ` Поле ${label} обязательно для заполнения`,
  email: 'Поле "E-mail" некорректно',
  // The error here is a list, and its first entry is the whole text; an empty list gives
  // undefined.
  serverError: (_, [first]) => first,
  minNumber: (label, { requiredLength }) =>
    `Поле "${label}" должно быть больше или равно ${requiredLength}`,
  boolError: 'Ошибка',
  innCheckSum: 'Неверный формат ИНН',
  P2PcheckLuhn: 'Неверный формат номера карты',
  phone: 'Неверный формат номера телефона',
  minValue: (label, { minValue }) => `Значение в поле "${label}" должно быть не менее ${minValue}`,
  maxValue: (label, { maxValue }) => `Значение в поле "${label}" может быть не более ${maxValue}`,
  equals: (_, { message }) => message,
  invalidExpData: 'Срок действия карты истек',
  invalidNotValue: 'Введенное значение совпадает с уже имеющимся в списке оповещений',
  invalidMinDate: (_, { minDate }) => `Дата должна быть не меньше ${minDate}`,
  fileFormat: (_, { message }) => message,
  invalidCreditCard: 'Неверный номер карты',
  quantityError: 'Укажите корректное количество оказанных услуг',
  zeroUinWithInnAndDocNum:
    'УИН не может быть "0", если ИНН плательщика и номер документа равны "0".',
  numberOnly: 'Значение может быть только числом',
  patternWithLabel: (label) => `Неверный формат поля "${label}"`,
};

/** The text for an error: its own message, else the one for its key; a key without a text gives none. */
export function getValidatorErrorMessage(
  label: string,
  key: string,
  error: unknown,
): string | undefined {
  // The optional chaining lets a null error pass, and a bare `true` has no `message`, so both go
  // on to the table.
  const own = (error as { message?: unknown } | null)?.message;
  // A validator's own words win over the table: the `{ message }` of `validatePhone` is shown in
  // place of the text under `phone`. An empty message falls through to the table.
  if (typeof own === 'string' && own) return own;
  // The type promises a text for any string, yet an unlisted key gives undefined here, which
  // `ValidationService` turns into an empty string.
  const text = texts[key];
  return typeof text === 'function' ? text(label, error) : text;
}
