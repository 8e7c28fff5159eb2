/*
 * Draws a string autocomplete model as a search field in the common frame, with the chosen
 * option's description below when the model asks for it. Settings flow down from the model, and
 * picks, descriptions and queries flow back to it. A query goes into `onChageQuery`, and its
 * answer returns as new `items` or, when the list stays as it was, through `filtered`.
 */
import { Component, computed, ViewEncapsulation } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { filter, merge } from 'rxjs';
import { StringAutocompleteInputControlModel } from '../../model/string-autocomplete-input-control-model';
import { FormControlComponentBase } from '../../registry/form-control-component-base';
import { ControlFrame } from '../control-frame/control-frame';
import { StringAutocompleteInput } from './string-autocomplete-input';

/**
 * A text with suggestions. An owner that searches by itself answers every query with `setItems`,
 * a failed one too: that ends the waiting mark.
 */
@Component({
  selector: 'string-autocomplete-input-control',
  imports: [ControlFrame, ReactiveFormsModule, StringAutocompleteInput],
  template: `
    @if (shown(); as model) {
      <tv-form-control-container [model]="model" [size]="size()">
        <string-autocomplete-input
          form-control
          [class.is-readonly]="model.Readonly"
          [formControl]="model.Control"
          [size]="size()"
          [placeholder]="model.Placeholder"
          [options]="model.items"
          [label]="model.Label"
          [allowInput]="model.AllowInput"
          [keepsTyped]="model.KeepsTyped"
          [readonly]="model.isLocked"
          [maxLength]="model.MaxLength"
          [mask]="model.TvMask"
          [textarea]="model.Textarea"
          [showSymbolsCount]="model.ShowSymbolsCount"
          [loading]="model.Loading"
          [highlightSearch]="model.HighlightSearch"
          [inputMode]="model.InputMode"
          [hideSelectTick]="model.HideSelectTick"
          [hideItemsIftheyAreNot]="model.HideItemsIftheyAreNot"
          [selectItem]="model.selectItem"
          [filtered]="filtered()"
          (setDescription)="model.setDescription($event)"
          (itemSelectedEvent)="model.itemSelectedEvent($event)"
          (inputQuery)="model.onChageQuery.next($event)"
          (focused)="switchShowHint($event)"
        />
        <ng-content select="[content-inner-input]" ngProjectAs="[content-inner-input]" />
      </tv-form-control-container>
      @if (model.ShowDescription && model.Description) {
        <div class="autocomplete__description form__after-note">{{ model.Description }}</div>
      }
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class StringAutocompleteInputControl extends FormControlComponentBase<StringAutocompleteInputControlModel> {
  /** The model's own search has ended, or had no list to look in. */
  protected readonly filtered = computed(() => {
    // Reading the model here rebuilds the stream when another model is set, and the field then
    // moves its subscription to the new one.
    const model = this.model();
    if (!model) return undefined;
    // The condition is checked at each query, so a list set later counts. With `OffDefaultSearch`
    // on, this stays silent, and the mark waits for the owner's `setItems`.
    const inVain = model.onChageQuery.pipe(filter(() => !model.OffDefaultSearch && !model.items));
    // Without the second stream, a query to a model with no list would leave the waiting mark up:
    // `items` doesn't change, so nothing else tells the field to lower it.
    return merge(model.filteringCallback, inVain);
  });
}
