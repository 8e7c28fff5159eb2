import type { Area } from '../calls/area.ts';
import { signIn } from './sign-in.ts';
import { start } from './start.ts';

/** Every area of the bank. A new file of handlers is entered here. */
export const areas: readonly Area[] = [start, signIn];
