/*
 * Draws an avatar and a name, with a description only in the row layout. The avatar is one of two
 * fixed pictures or a set of letters, which come from the caller or are made from the name.
 */
import { Component, computed, input, ViewEncapsulation } from '@angular/core';

/** A person as a tile ("col") or a row ("row"). Screens listen to taps on the element. */
@Component({
  selector: 'contact',
  template: `
    <div class="contact" [attr.direction]="direction()">
      <div class="contact__logo">
        @switch (logoType()) {
          @case ('smile') {
            <span class="contact__logo-img_smile"></span>
          }
          @case ('contacts') {
            <span class="contact__logo-img_contacts"></span>
          }
          @default {
            {{ shownInitials() }}
            @if (logoType() !== 'initials') {
              <span [class]="'contact__logo-contact-type-emblem_' + logoType()"></span>
            }
          }
        }
      </div>
      <div class="contact__text">
        <div class="contact__name">{{ name() }}</div>
        @if (direction() === 'row' && description()) {
          <div class="contact__description">{{ description() }}</div>
        }
      </div>
    </div>
  `,
  styleUrl: './contact.scss',
  encapsulation: ViewEncapsulation.None,
})
export class ContactComponent {
  readonly direction = input<'row' | 'col'>();
  /** "smile", "contacts", "initials", or the emblem beside the initials: "phone", "bank". */
  readonly logoType = input<string>();
  readonly name = input<string>();
  /**
   * Shown as given, without a change of case; when missing or empty, the name supplies the
   * letters.
   */
  readonly initials = input<string>();
  readonly description = input<string | null>();

  protected readonly shownInitials = computed(() => this.initials() || makeInitials(this.name()));
}

function makeInitials(name = ''): string {
  // Splits at each single space, so two spaces in a row yield an empty word that counts as one of
  // the two: "Иван  Петров" gives "И".
  const words = name.split(' ').slice(0, 2);
  return words.map((word) => word.charAt(0).toUpperCase()).join('');
}
