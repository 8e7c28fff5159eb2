export const ForeignPhoneText = 'Перевод по номеру телефона возможен только на российский номер';

/** "+7 950 111-22-33" of eleven digits; any other number stays as it is. */
export function getMaskedPhone(phone: string): string {
  const parts = /^(\d)(\d{3})(\d{3})(\d\d)(\d\d)$/.exec(phone.replace(/\D/g, ''));
  return parts ? `+${parts[1]} ${parts[2]} ${parts[3]}-${parts[4]}-${parts[5]}` : phone;
}
