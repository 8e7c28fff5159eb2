/*
 * Draws one paragraph through the pipe and checks its two states: the bare words at first, then
 * the markup the cleaner lets through.
 */
import { Component, input } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { DialogMarkupPipe } from './dialog-markup.pipe';

@Component({
  imports: [DialogMarkupPipe],
  template: `<p [innerHTML]="text() | dialogMarkup: 'lines'"></p>`,
})
class Message {
  readonly text = input('');
}

describe("a dialog's text", () => {
  it('shows its words at once, and its markup once that is cleaned', async () => {
    const page = TestBed.createComponent(Message);
    const shown = (page.nativeElement as HTMLElement).firstElementChild;
    page.componentRef.setInput('text', 'Раз\n<b data-action="go" onclick="steal()">два</b>');
    page.detectChanges();
    expect(shown?.innerHTML.trim()).toBe('Раз<br> два');
    // The pipe fetches the cleaner inside a pending task, so whenStable waits for it.
    await page.whenStable();
    expect(shown?.innerHTML).toBe('Раз<br><b data-action="go">два</b>');
  });
});
