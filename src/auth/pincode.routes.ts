import { Routes } from '@angular/router';
import { unfinishedSection } from '@bank/ui-kit/layout/unfinished-section';

/** Signing in by PIN, and the screen that locks the application: "/pincode/…". */
export const pincodeRoutes: Routes = unfinishedSection;
