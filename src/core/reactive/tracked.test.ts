/*
 * Checks that `tracked` fields redraw a view and feed a `computed`, also when a base constructor
 * writes them early or a subclass overrides them.
 */
import { Component, computed, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { tracked } from './tracked';

class Base {
  @tracked accessor Visible = true;
  @tracked accessor Label: string | undefined;

  constructor() {
    this.prepare();
  }

  prepare(): void {
    // Subclasses write their fields here, before they have them.
  }
}

class Amount extends Base {
  @tracked accessor Value: number | null = 5;

  override prepare(): void {
    this.Label = 'Сумма';
    // `Label` has its storage by now and keeps the text. `Value` belongs to the subclass and has
    // none yet, so this write is swallowed and the default follows: the view starts with 5, not 7.
    this.Value = 7;
  }

  override get Visible(): boolean {
    return super.Visible && this.Value !== null;
  }
  override set Visible(visible: boolean) {
    super.Visible = visible;
  }
}

@Component({ template: '{{ model().Label }}: {{ model().Value }}' })
class AmountView {
  readonly model = signal(new Amount());
}

describe('tracked', () => {
  it('redraws the view that read the field', async () => {
    const fixture = TestBed.createComponent(AmountView);
    await fixture.whenStable();
    expect(fixture.nativeElement.textContent).toBe('Сумма: 5');

    fixture.componentInstance.model().Value = 12;
    await fixture.whenStable();
    expect(fixture.nativeElement.textContent).toBe('Сумма: 12');
  });

  it('keeps the fields of two models apart and follows overridden ones', () => {
    const first = new Amount();
    const second = new Amount();
    const visible = computed(() => first.Visible);
    expect(visible()).toBe(true);
    first.Value = null;
    expect(visible()).toBe(false);
    expect(second.Visible).toBe(true);
    // 0 isn't null, so `Value` no longer hides the model; the false below comes from `Visible`,
    // written through the overriding setter.
    first.Value = 0;
    first.Visible = false;
    expect(visible()).toBe(false);
  });
});
