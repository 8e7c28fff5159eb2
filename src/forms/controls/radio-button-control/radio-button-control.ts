import { Component, computed, input, ViewEncapsulation } from '@angular/core';
import { isNil } from '@bank/core/utils/values';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { SanitizeHtmlPipe } from '@bank/ui-kit/pipes/sanitize-html.pipe';
import { RadioButtonItemModel } from '../../model/radio-button-control-model';
import { ControlFrame } from '../control-frame/control-frame';
import { RadioGroupBase } from './radio-group-base';
import { TallItem } from './tall-item.directive';

type AnswerId = string | number;

/** What the control reads of an item's value, where that is a record. */
interface ItemLook {
  /** Becomes a class name; those of the payment systems bring their logo. */
  id?: string | number;
  /** A ready image for a style: `url(…)`. */
  picturePath?: string;
  answerId?: AnswerId;
}

/** A group of radio buttons in one of five layouts; given the right answer, it also checks one. */
@Component({
  selector: 'radio-button-control',
  imports: [ControlFrame, SanitizeHtmlPipe, SvgComponent, TallItem],
  templateUrl: './radio-button-control.html',
  styleUrls: ['./radio-button.scss', './radio-button-layouts.scss'],
  encapsulation: ViewEncapsulation.None,
})
export class RadioButtonControl extends RadioGroupBase {
  /** The answer that the client has given. */
  readonly idSelected = input<AnswerId | null>();
  readonly correctAnswer = input<AnswerId | null>();

  protected readonly layout = computed(() => this.model()?.ToggleTypeString ?? 'Row');
  protected readonly isRect = computed(() => this.layout() === 'Rectangle');

  protected lookOf(item: RadioButtonItemModel): ItemLook {
    return item.Model ?? {};
  }

  protected showsResult(item: RadioButtonItemModel): boolean {
    const isCorrect = this.lookOf(item).answerId === this.correctAnswer();
    return !!item.IconName && this.layout() !== 'RowNew' && (this.showsComment(item) || isCorrect);
  }

  /** Once there is an answer, only its own comment. */
  protected showsComment(item: RadioButtonItemModel): boolean {
    const answer = this.idSelected();
    return isNil(answer) || answer === '' || this.lookOf(item).answerId === answer;
  }

  /** In the framed lists the whole row is the button. */
  protected onClick(item: RadioButtonItemModel, { target }: Event): void {
    const hasOwnAction = (target as Element).closest('a, input, label');
    if (!hasOwnAction && (this.isRect() || this.layout() === 'ColumnNew')) this.pick(item);
  }
}
