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
    const rest = page?.querySelectorAll(':scope > :not(ion-content)');
    if (!rest?.length) return;
    const steps = createAnimation().addElement(rest);
    animation.addAnimation(steps.fromTo('transform', `translateX(${from})`, `translateX(${to})`));
  };
  const isBack = pages.direction === 'back';
  moveRest(pages.enteringEl, isBack ? '-33%' : '99.5%', '0');
  moveRest(pages.leavingEl, '0', isBack ? '100%' : '-33%');
  return animation;
}
