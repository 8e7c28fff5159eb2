import { start as drawClearMarks } from './clear-marks';
import { start as keepFieldInView } from './field-above-keyboard';
import { start as keepFocus } from './page-focus';
import { start as keepTextsPlain } from './plain-texts';
import { start as pullRows } from './pulled-rows';
import { start as steadyTaps } from './steady-taps';

/** How clients reach what a page shows. They are one start, since the first load names each. */
export function start(): void {
  drawClearMarks();
  keepFieldInView();
  keepFocus();
  keepTextsPlain();
  pullRows();
  steadyTaps();
}
