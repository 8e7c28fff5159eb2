import { inject } from '@angular/core';
import { OnBoardingService } from './on-boarding.service';

/** Fetches the pictures of the bank's announcements while the client signs in. */
export function start(): void {
  inject(OnBoardingService).initLoadChosenImages();
}
