import { Animation, createAnimation } from '@ionic/core/components';

interface Pages {
  enteringEl: HTMLElement;
  leavingEl?: HTMLElement;
  direction?: string;
}

const here = { transform: 'translateX(0)', opacity: 1 };
const beneath = { transform: 'translateX(-33%)', opacity: 0.8 };
/** Not wholly outside, so that the browser has drawn the page before it comes. */
const beside = { transform: 'translateX(99.5%)', opacity: 1 };

/**
 * Moves pages whole. The toolkit's own animation moves their headers and contents, and finds those only
 * where other applications have them.
 */
export function iosTransitionAnimation(
  _outlet: HTMLElement,
  { enteringEl, leavingEl, direction }: Pages,
): Animation {
  const isBack = direction === 'back';
  const move = (page: HTMLElement, from: object, to: object): Animation =>
    createAnimation()
      .addElement(page)
      .keyframes([
        { offset: 0, ...from },
        { offset: 1, ...to },
      ]);
  const animation = move(enteringEl, isBack ? beneath : beside, here)
    .duration(540)
    .easing('cubic-bezier(0.32, 0.72, 0, 1)')
    .fill('both')
    .beforeRemoveClass('ion-page-invisible');
  if (!leavingEl) return animation;
  animation.addAnimation(move(leavingEl, here, isBack ? beside : beneath));
  // Else it would be seen once more before it is taken away. A swipe that is broken off runs backwards.
  return animation.afterAddWrite(() => {
    if (isBack && animation.getDirection() === 'normal') leavingEl.style.display = 'none';
  });
}
