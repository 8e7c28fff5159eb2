/** In local storage. "true": a link has started the application, and no prompt comes until the next sign-in by PIN. */
export const HIDE_ON_ENTER_SCREENS = 'hideOnEnterScreens';

/** In session storage: this prompt has had its turn. */
export const PROMO_WAS_SHOWN = 'promoWasShown';
export const ONBOARDING_WAS_SHOWN = 'onBoardingWasShown';
