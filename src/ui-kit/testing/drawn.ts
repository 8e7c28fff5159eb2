import { Type } from '@angular/core';
import { ComponentFixture, TestBed } from '@angular/core/testing';

/** For tests: a drawn component, read and tapped as a client does. */
export class Drawn<T> {
  private constructor(private readonly _fixture: ComponentFixture<T>) {}

  static async of<T>(type: Type<T>, inputs: Record<string, unknown> = {}): Promise<Drawn<T>> {
    const drawn = new Drawn(TestBed.createComponent(type));
    await drawn.set(inputs);
    return drawn;
  }

  get component(): T {
    return this._fixture.componentInstance;
  }

  /** Everything that it says. */
  get text(): string {
    return plain(this._fixture.nativeElement);
  }

  /** The names of the icons that it shows. */
  get icons(): string[] {
    return this.all('use').map((use) => use.getAttribute('xlink:href')?.split('#')[1] ?? '');
  }

  all(selector: string): HTMLElement[] {
    return [...this._fixture.nativeElement.querySelectorAll(selector)];
  }

  has(selector: string): boolean {
    return this.all(selector).length > 0;
  }

  texts(selector: string): string[] {
    return this.all(selector).map(plain);
  }

  async set(inputs: Record<string, unknown> = {}): Promise<void> {
    for (const [name, value] of Object.entries(inputs)) {
      this._fixture.componentRef.setInput(name, value);
    }
    await this._fixture.whenStable();
  }

  async tap(selector: string, index = 0): Promise<void> {
    this.all(selector)[index].click();
    await this._fixture.whenStable();
  }
}

function plain(element: Element): string {
  return (element.textContent ?? '').replace(/\s+/g, ' ').trim();
}
