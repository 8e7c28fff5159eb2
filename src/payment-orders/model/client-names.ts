export interface ClientName {
  surname?: string;
  name?: string;
  middlename?: string;
}

/** "Иванов Пётр Сергеевич" */
export function fullName({ surname, name, middlename }: ClientName): string {
  return [surname, name, middlename].filter(Boolean).join(' ');
}

/** A name as it is compared. A phone puts a blank behind each suggested word. */
export function plainName(name: string): string {
  return name.toLowerCase().replaceAll('ё', 'е').replace(/\s+/g, ' ').trim();
}

/** How a client may write their own name, as it is compared; none when it is not known whole. */
export function getClientNameVariations({ surname, name, middlename }: ClientName): string[] {
  if (!surname || !name) return [];
  const forms = middlename
    ? [
        `${surname} ${name} ${middlename}`,
        `${surname} ${name}`,
        `${surname} ${name[0]}.${middlename[0]}.`,
        `${surname} ${name[0]}${middlename[0]}`,
        `${surname} ${name} ${middlename[0]}.`,
      ]
    : [`${surname} ${name}`, `${surname} ${name[0]}.`, `${surname} ${name[0]}`];
  return forms.map(plainName);
}
