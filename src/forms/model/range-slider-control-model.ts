import { ControlModel } from './control-model';
import { ControlModelOptions } from './control-model-options';
import { ControlType } from './control-type';

export interface SteppedSliderOptions {
  /** The values that the slider may stop at; sorted in place. */
  RangeList: number[];
}

export interface SliderConfig {
  start: number;
  connect: [boolean, boolean];
  /** Position on the track → the value there and the distance to the next one. */
  range: Record<string, [number, number]>;
  step: number;
  pips: { mode: 'steps'; density: number; filter: () => number };
}

/** A slider that stops only at listed values, which stand at equal distances. */
export class RangeSliderControlModel extends ControlModel<number | null> {
  Config: SliderConfig;

  constructor(
    name: string,
    value: number | null | undefined,
    options: ControlModelOptions | undefined,
    steppedOptions: SteppedSliderOptions,
  ) {
    super(name, ControlType.RangeSlider, value, options);
    this.Config = toConfig(steppedOptions);
  }

  createConfigFromSteppedOptions(steppedOptions: SteppedSliderOptions): void {
    this.Config = toConfig(steppedOptions);
  }
}

function toConfig({ RangeList }: SteppedSliderOptions): SliderConfig {
  const values = RangeList.sort((first, second) => first - second);
  const last = values.length - 1;
  const place = (index: number): string => {
    if (index === 0) return 'min';
    return index === last ? 'max' : `${(100 / last) * index}%`;
  };
  return {
    start: values[0],
    connect: [true, false],
    range: Object.fromEntries(
      values.map((value, index) => [place(index), [value, (values[index + 1] ?? value) - value]]),
    ),
    step: 1,
    pips: { mode: 'steps', density: -1, filter: () => 1 },
  };
}
