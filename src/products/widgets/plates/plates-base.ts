import {
  afterRenderEffect,
  computed,
  Directive,
  input,
  output,
  untracked,
  viewChild,
} from '@angular/core';
import { PlateRowDirective } from './plate-row.directive';

/** What the two rows of plates share: their items, the one in view, and the word of a swipe. */
@Directive()
export abstract class PlatesBase<Item> {
  readonly products = input<readonly Item[] | null>();
  /** The item to show first. */
  readonly id = input<string | null>();
  /** The kind of plate: "card", "credit" or "create-card". */
  readonly type = input<string>();
  /** The item that has come to rest in view after a swipe. */
  readonly slideChanged = output<Item>();

  readonly Items = computed(() => this.products() ?? []);
  /** Absent while there are no items. */
  readonly slides = viewChild(PlateRowDirective);

  protected readonly initialSlide = computed(() =>
    Math.max(
      0,
      this.Items().findIndex((item) => this.isNamed(item, this.id())),
    ),
  );

  constructor() {
    // In a new list the item that the page shows may stand elsewhere.
    afterRenderEffect(() => {
      this.Items();
      untracked(() => this.id() && this.slides()?.slideTo(this.initialSlide()));
    });
  }

  protected abstract isNamed(item: Item, id: string | null | undefined): boolean;

  protected onSettled(index: number): void {
    const item = this.Items().at(index);
    if (item) this.slideChanged.emit(item);
  }
}
