import { SelectOption } from '../select-field';

/** The options that "all" stands for. */
export function choosable<Option extends SelectOption>(options: readonly Option[]): Option[] {
  return options.filter(({ IsDisabled }) => !IsDisabled);
}

export function holdsAll(
  chosen: readonly SelectOption[],
  options: readonly SelectOption[],
): boolean {
  const all = choosable(options);
  return all.length > 0 && all.every((option) => chosen.includes(option));
}

/** The choice after a tap on an option. A disabled one can leave it, but not join it. */
export function toggled<Option extends SelectOption>(
  chosen: readonly Option[],
  option: Option,
): readonly Option[] {
  if (chosen.includes(option)) return chosen.filter((other) => other !== option);
  return option.IsDisabled ? chosen : [...chosen, option];
}
