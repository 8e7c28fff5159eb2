import { EffectCube } from 'swiper/modules';
import type { SwiperOptions } from 'swiper/types';

export const StoriesSlideOptions: SwiperOptions = {
  modules: [EffectCube],
  effect: 'cube',
  cubeEffect: { shadow: true, slideShadows: true, shadowOffset: 20, shadowScale: 0.2 },
  grabCursor: true,
  threshold: 30,
  // A single story hears swipes too, and so do the buttons that cover each face.
  watchOverflow: false,
  focusableElements: 'input',
};
