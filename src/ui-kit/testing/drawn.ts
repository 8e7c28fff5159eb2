/*
 * Wraps a component fixture so that tests can set inputs, tap and read the page. `of` is the way
 * in, since the constructor is private. `of`, `set` and `tap` wait until the fixture is stable, so
 * await them before reading through the methods of `Seen`.
 */
import { Type } from '@angular/core';
import { ComponentFixture, TestBed } from '@angular/core/testing';
import { Seen } from './seen';

/** For tests: a drawn component, read and tapped as a client does. */
export class Drawn<T> extends Seen {
  private constructor(private readonly _fixture: ComponentFixture<T>) {
    super();
  }

  static async of<T>(type: Type<T>, inputs: Record<string, unknown> = {}): Promise<Drawn<T>> {
    const drawn = new Drawn(TestBed.createComponent(type));
    await drawn.set(inputs);
    return drawn;
  }

  protected get root(): HTMLElement {
    return this._fixture.nativeElement;
  }

  get component(): T {
    return this._fixture.componentInstance;
  }

  async set(inputs: Record<string, unknown> = {}): Promise<void> {
    for (const [name, value] of Object.entries(inputs)) {
      this._fixture.componentRef.setInput(name, value);
    }
    await this._fixture.whenStable();
  }

  async tap(selector: string, index = 0): Promise<void> {
    // Without an element at this index the call throws, which rejects the promise.
    this.all(selector)[index].click();
    await this._fixture.whenStable();
  }
}
