import { inject, Pipe, PipeTransform } from '@angular/core';
import { SafeResourceUrl } from '@angular/platform-browser';
import { MarkupCleaner } from '@bank/core/markup/markup-cleaner';

/** The address of a web page for a frame; null for any other address. */
@Pipe({ name: 'sanitizeUrl' })
export class SanitizeUrlPipe implements PipeTransform {
  private readonly _cleaner = inject(MarkupCleaner);

  transform(address: string | null | undefined): SafeResourceUrl | null {
    return this._cleaner.frameAddress(address);
  }
}
