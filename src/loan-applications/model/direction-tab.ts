import { CreditProgramViewModel } from './credit-program-view-model';

/** A chip of the list of programmes. */
export interface DirectionTab {
  title: string;
  isSelected: boolean;
  priority: number;
  /** None on "Все". */
  id?: string;
}

/**
 * "Все", then the directions of the programmes; each takes its place from its first programme. An
 * address may name a direction that has none any more: "Все" is chosen then.
 */
export function directionTabs(
  programs: readonly CreditProgramViewModel[],
  selected?: string | null,
): DirectionTab[] {
  const tabs = new Map<string, DirectionTab>();
  for (const { directionTitle: title, directionId: id, priority } of programs) {
    if (!tabs.has(title)) tabs.set(title, { title, isSelected: id === selected, priority, id });
  }
  const directions = [...tabs.values()].sort((one, other) => one.priority - other.priority);
  const isAll = !directions.some(({ isSelected }) => isSelected);
  return [{ title: 'Все', isSelected: isAll, priority: 0 }, ...directions];
}
