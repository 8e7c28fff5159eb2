import {
  Animation,
  createAnimation,
  iosTransitionAnimation as moveContent,
} from '@ionic/core/components';

type Pages = Parameters<typeof moveContent>[1];

/** The toolkit's own moves the content alone: it looks for the headers where other applications have them. */
export function iosTransitionAnimation(outlet: HTMLElement, pages: Pages): Animation {
  const animation = moveContent(outlet, pages);
  const moveRest = (page: HTMLElement | undefined, from: string, to: string): void => {
    const rest = page && boxesIn(page).filter((box) => !box.matches('.ion-page > ion-content'));
    if (!rest?.length) return;
    const steps = createAnimation().addElement(rest);
    animation.addAnimation(steps.fromTo('transform', `translateX(${from})`, `translateX(${to})`));
  };
  const isBack = pages.direction === 'back';
  moveRest(pages.enteringEl, isBack ? '-33%' : '99.5%', '0');
  moveRest(pages.leavingEl, '0', isBack ? '100%' : '-33%');
  return animation;
}

/** Some elements only hold others together, and can't be moved themselves. */
function boxesIn(element: Element): Element[] {
  return [...element.children].flatMap((child) =>
    getComputedStyle(child).display === 'contents' ? boxesIn(child) : child,
  );
}
