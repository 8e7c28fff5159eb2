import { Component, ViewEncapsulation } from '@angular/core';
import { ControlFrame } from '../control-frame/control-frame';
import { RadioGroupBase } from './radio-group-base';

/** A radio group in small type under a title of its own, for long questionnaires. */
@Component({
  selector: 'radio-button-control-small',
  imports: [ControlFrame],
  templateUrl: './radio-button-control-small.html',
  styleUrl: './radio-button.scss',
  encapsulation: ViewEncapsulation.None,
})
export class RadioButtonControlSmall extends RadioGroupBase {}
