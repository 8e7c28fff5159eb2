/**
 * Completes a typed address from two small built-in lists, of regions and of streets. The query is
 * cut into words: names must match a place, while numbers are only copied into the answer as house
 * and flat. A street names its region by exact text, and through it gets its codes.
 */
const regions = [
  ['г Москва', '45000000000', 'RU-MOW', '101000'],
  ['г Санкт-Петербург', '40000000000', 'RU-SPE', '190000'],
  ['Московская обл', '46000000000', 'RU-MOS', '140000'],
  ['Челябинская обл', '75000000000', 'RU-CHE', '454000'],
  ['Респ Башкортостан', '80000000000', 'RU-BA', '450000'],
  ['Респ Татарстан', '92000000000', 'RU-TA', '420000'],
  ['Свердловская обл', '65000000000', 'RU-SVE', '620000'],
  ['Новосибирская обл', '50000000000', 'RU-NVS', '630000'],
  ['Нижегородская обл', '22000000000', 'RU-NIZ', '603000'],
  ['Самарская обл', '36000000000', 'RU-SAM', '443000'],
  ['Краснодарский край', '03000000000', 'RU-KDA', '350000'],
  ['Красноярский край', '04000000000', 'RU-KYA', '660000'],
] as const;

const streets = [
  ['г Москва', 'г Москва', 'ул Лесная'],
  ['г Москва', 'г Москва', 'ул Сущёвский Вал'],
  ['г Москва', 'г Москва', 'пр-кт Мира'],
  ['г Санкт-Петербург', 'г Санкт-Петербург', 'ул Заставская'],
  ['г Санкт-Петербург', 'г Санкт-Петербург', 'наб реки Фонтанки'],
  ['Московская обл', 'г Красногорск', 'ул Речная'],
  ['Челябинская обл', 'г Челябинск', 'ул Труда'],
  ['Респ Татарстан', 'г Казань', 'ул Баумана'],
  ['Свердловская обл', 'г Екатеринбург', 'ул Малышева'],
  ['Новосибирская обл', 'г Новосибирск', 'ул Советская'],
] as const;

/**
 * "ё" and "е" count as the same letter, and a hyphen stays inside a word, so "пр-кт" is one.
 */
const words = (text: string) =>
  text
    .toLowerCase()
    .replaceAll('ё', 'е')
    .match(/[\p{L}\d-]+/gu) ?? [];

/** Addresses in which some word begins with each word of the query; numbers become house and flat. */
export function suggestAddresses(query: string, regionsOnly: boolean) {
  const asked = words(query);
  const isNumber = (word = '') => /^\d/.test(word);
  // Numbers are taken by position, so a flat needs a house before it.
  const [house, flat] = regionsOnly ? [] : asked.filter(isNumber);
  const counts = (word: string, next?: string) => /^(д|дом|кв)$/.test(word) && isNumber(next);
  // "Лесная д 5 кв 12" leaves only "лесная": "д" and "кв" go because a number follows them.
  const names = asked.filter((word, at) => !isNumber(word) && !counts(word, asked[at + 1]));
  // With no names left this is true for any place, so "5" alone offers each street with house 5.
  const fits = (text: string) =>
    names.every((name) => words(text).some((word) => word.startsWith(name)));
  const data = (region: string) => {
    const [, okato, region_iso_code, postal_code] = regions.find(([name]) => name === region) ?? [];
    return { okato, region_iso_code, postal_code, region };
  };
  // Without this, an empty query would match everything.
  if (!asked.length) return [];
  if (regionsOnly) {
    return regions
      .filter(([name]) => fits(name))
      .map(([name]) => ({ value: name, unrestricted_value: name, data: data(name) }));
  }
  // The set drops a city that repeats its region: "г Москва, ул Лесная".
  return streets
    .map((place) => ({ place, text: [...new Set(place)].join(', ') }))
    .filter(({ text }) => fits(text))
    .map(({ place: [region, city, street], text }) => {
      const value = [text, house && `д ${house}`, flat && `кв ${flat}`].filter(Boolean).join(', ');
      const details = {
        ...data(region),
        city,
        street,
        house: house ?? null,
        block: null,
        flat: flat ?? null,
      };
      return { value, unrestricted_value: `${details.postal_code}, ${value}`, data: details };
    });
}
