import { DestroyRef, DOCUMENT, inject, Service } from '@angular/core';
import { GestureController } from '@ionic/angular/gesture-controller';
import { DeviceFacts } from '@bank/device/device-facts';
import { EdgeSwipeBackService } from './edge-swipe-back.service';
import { Layers } from './layers';

/** The measures of the toolkit's own swipe, which takes the page off the stack unasked: px, and px a ms. */
const EDGE = 50;
const FLICK = 0.2;
const TOOLKIT_PRIORITY = 101;

/** Takes the swipe from the left edge for a page that decides about steps back by itself. */
@Service()
export class SwipeBack {
  private readonly _safari = inject(EdgeSwipeBackService);
  private _pageBack?: () => void;

  constructor() {
    const { body } = inject(DOCUMENT);
    const layers = inject(Layers);
    const gesture = inject(GestureController).create({
      el: body,
      gestureName: 'ask-before-back',
      gesturePriority: TOOLKIT_PRIORITY + 1,
      canStart: ({ startX }) => !!this._pageBack && startX <= EDGE && !layers.top(),
      onEnd: ({ deltaX, velocityX }) => {
        const isFar = velocityX >= 0 && deltaX > body.clientWidth / 2;
        if (isFar || (deltaX > 0 && velocityX > FLICK)) this._pageBack?.();
      },
    });
    // There the swipe is the system's, and comes as the phone's button.
    gesture.enable(inject(DeviceFacts).platform !== 'android');
    inject(DestroyRef).onDestroy(() => gesture.destroy());
  }

  /** What happens in place of the swipe on the page that the client sees, if anything. */
  handOverTo(pageBack: (() => void) | undefined): void {
    this._pageBack = pageBack;
    // Only kept from Safari: the gesture hears the same touch, and two steps would undo each other.
    if (pageBack) this._safari.start(() => undefined);
    else this._safari.stop();
  }
}
