import { Component, computed, input, linkedSignal, ViewEncapsulation } from '@angular/core';
import { oneOf } from '../one-of';

const grounds = {
  white: 'loader_white',
  transparent: 'loader_transparent',
  color: 'loader_color',
  blur: 'loader_blur',
  black: 'loader_black',
};
const sizes = { normal: '', small: 'loader__item_small' };

export type LoaderGround = keyof typeof grounds;
export type LoaderSize = keyof typeof sizes;

/** The older names of grounds; every other name means "color". */
const olderGrounds: Record<string, LoaderGround> = {
  loader_blur: 'blur',
  'loader_height-transparent': 'transparent',
  preloadingLayer_transparent: 'transparent',
  'loader_height-white': 'white',
};

/** The waiting mark: while `loading`, it covers the page and takes its taps. */
@Component({
  selector: 'loader',
  template: `
    @if (loading()) {
      <div [class]="['loader', ground()]" role="status" aria-label="Загрузка">
        <div [class]="['loader__item', size()]"><span class="loader__ring"></span></div>
      </div>
    }
  `,
  styleUrl: './loader.scss',
  encapsulation: ViewEncapsulation.None,
})
export class LoaderComponent {
  readonly loading = input(false);
  readonly typeBg = input(undefined, { transform: oneOf(Object.keys(grounds) as LoaderGround[]) });
  readonly typeSize = input(undefined, { transform: oneOf(Object.keys(sizes) as LoaderSize[]) });
  /** An older way to choose the ground. */
  readonly customCssClass = input<string>();
  /** An older way to choose the size. */
  readonly customCssClassSize = input<string>();

  private readonly _ground = lastSet(
    this.typeBg,
    computed(() => {
      const name = this.customCssClass();
      return name === undefined ? undefined : (olderGrounds[name] ?? 'color');
    }),
  );
  private readonly _size = lastSet(
    this.typeSize,
    computed(() => {
      const name = this.customCssClassSize();
      if (name === undefined) return undefined;
      return name === 'mainloader_s' ? 'small' : 'normal';
    }),
  );
  protected readonly ground = computed(() => grounds[this._ground() ?? 'color']);
  protected readonly size = computed(() => sizes[this._size() ?? 'normal']);
}

/** Of two ways to choose the same thing, the one used last wins; the first one when both came at once. */
function lastSet<T>(first: () => T | undefined, second: () => T | undefined): () => T | undefined {
  return linkedSignal<[T | undefined, T | undefined], T | undefined>({
    source: () => [first(), second()],
    computation: ([one, other], previous) =>
      one !== undefined && one !== previous?.source[0] ? one : other,
  });
}
