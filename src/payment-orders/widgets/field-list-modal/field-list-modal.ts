/*
 * Shows a title and a read-only list of pairs, both handed over through initialize and kept in
 * signals that the template reads. Rows are tracked by position, so two fields may share a name.
 */
import { Component, signal, ViewEncapsulation } from '@angular/core';
import { ModalComponentBase } from '@bank/core/modal/modal-component-base';

/** A list of labels and values to read. */
@Component({
  selector: 'field-list-modal',
  template: `
    <h2 class="modal__title">{{ title() }}</h2>
    <dl class="field-list-modal">
      @for (field of fields(); track $index) {
        <dt>{{ field.name }}</dt>
        <dd>{{ field.value }}</dd>
      }
    </dl>
  `,
  styleUrl: './field-list-modal.scss',
  encapsulation: ViewEncapsulation.None,
})
export class FieldListModalComponent extends ModalComponentBase<void> {
  protected readonly title = signal('');
  protected readonly fields = signal<readonly { name: string; value: string }[]>([]);

  /**
   * Replaces both values whole; until it is called, the window has an empty title and no rows.
   */
  override initialize(title: string, fields: readonly { name: string; value: string }[]): void {
    this.title.set(title);
    this.fields.set(fields);
  }
}
