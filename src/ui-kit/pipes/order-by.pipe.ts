import { Pipe, PipeTransform } from '@angular/core';

/** By the Russian alphabet, where ё stands beside е; capital letters make no difference. */
const { compare } = new Intl.Collator('ru', { sensitivity: 'accent' });

/** The list sorted by a field: numbers as numbers, everything else as text, missing values first. */
@Pipe({ name: 'orderBy' })
export class OrderByPipe implements PipeTransform {
  transform<List>(list: List, field: string, descending = false): List {
    if (!Array.isArray(list)) return list;
    const direction = descending ? -1 : 1;
    return [...list].sort(
      (first, second) => direction * compareFields(first?.[field], second?.[field]),
    ) as List;
  }
}

function compareFields(first: unknown, second: unknown): number {
  const [firstMissing, secondMissing] = [first ?? null, second ?? null].map(
    (value) => value === null,
  );
  if (firstMissing || secondMissing) return Number(secondMissing) - Number(firstMissing);
  return typeof first === 'number' && typeof second === 'number'
    ? first - second
    : compare(String(first), String(second));
}
