import { Directive, ElementRef, inject, input, OnInit, Renderer2 } from '@angular/core';
import { stopEvent } from '@bank/core/utils/events';

/** Keeps an event of its element from its default action and from outer elements. */
@Directive({ selector: '[stopPropogate]' })
export class StopPropogateDirective implements OnInit {
  /** The event's name, such as "click". */
  readonly stopPropogate = input<string>();
  private readonly _host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly _renderer = inject(Renderer2);

  ngOnInit(): void {
    const event = this.stopPropogate();
    if (event) this._renderer.listen(this._host, event, stopEvent);
  }
}
