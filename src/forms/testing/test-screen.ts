import { NgComponentOutlet } from '@angular/common';
import { Component, Provider, signal, Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { onTestFinished, vi } from 'vitest';
import { Layers } from '@bank/core/navigation/layers';
import { ModalPlacesComponent } from '@bank/ui-kit/modals/modal-places';
import { provideUiKit } from '@bank/ui-kit/provide-ui-kit';
import { plainText, Seen } from '@bank/ui-kit/testing/seen';

interface Drawn {
  component: Type<unknown>;
  inputs: Record<string, unknown>;
}

@Component({
  imports: [ModalPlacesComponent, NgComponentOutlet],
  template: `
    @if (drawn(); as drawn) {
      <ng-container *ngComponentOutlet="drawn.component; inputs: drawn.inputs" />
    }
    <modal-places />
  `,
})
class Page {
  readonly drawn = signal<Drawn | null>(null);
}

/** For tests: a page with one control and the places of its sheets, worked as a client does, on a clock of its own. */
export class TestScreen extends Seen {
  private readonly _page: Page;
  protected readonly root: HTMLElement;

  private constructor(providers: Provider[]) {
    super();
    vi.useFakeTimers();
    onTestFinished(() => void vi.useRealTimers());
    TestBed.configureTestingModule({ providers: [provideUiKit(), provideRouter([]), providers] });
    const fixture = TestBed.createComponent(Page);
    this._page = fixture.componentInstance;
    this.root = fixture.nativeElement;
  }

  static async draw(
    component: Type<unknown>,
    inputs: Drawn['inputs'],
    providers: Provider[] = [],
  ): Promise<TestScreen> {
    const screen = new TestScreen(providers);
    screen._page.drawn.set({ component, inputs });
    await screen.pass();
    return screen;
  }

  /** The text of the closed field. */
  get face(): string {
    return this.texts('choice-field')[0];
  }

  /** The rows of the open list. */
  get rows(): string[] {
    return this.texts('.option-row:not([hidden])');
  }

  async pass(time = 0): Promise<void> {
    TestBed.tick();
    await vi.advanceTimersByTimeAsync(time);
    TestBed.tick();
  }

  open(): Promise<void> {
    this.all('choice-field')[0].click();
    return this.pass(400);
  }

  /** Taps the last button with this text or name. */
  tap(text: string): Promise<void> {
    const button = this.all('button')
      .filter((found) => `${plainText(found)} ${found.getAttribute('aria-label')}`.includes(text))
      .at(-1);
    if (!button) throw new Error(`No button says "${text}"`);
    button.click();
    return this.pass(400);
  }

  /** Puts a text into the open list's field without any key, as pasting and dictating do. */
  type(text: string): Promise<void> {
    const [field] = this.all<HTMLInputElement>('.modal :is(input, textarea)');
    field.value = text;
    field.dispatchEvent(new InputEvent('input', { bubbles: true }));
    return this.pass();
  }

  back(): Promise<void> {
    TestBed.inject(Layers).goBack();
    return this.pass(400);
  }

  /** Takes the control off the page. */
  leave(): Promise<void> {
    this._page.drawn.set(null);
    return this.pass(400);
  }
}
