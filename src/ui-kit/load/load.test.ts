/*
 * Checks how a `Load` moves between its states, first alone on fake timers, then through
 * `<tv-load>`. Both suites read through `ask`, which hands out a new Subject for each read, so
 * that a test decides when and how that read ends. They share `answers`, whose indexes follow the
 * order of the loads; in the first suite index 0 belongs to the load started in `beforeEach`.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { GIVE_UP_AFTER } from '@bank/core/reactive/patience';
import { HttpError } from '@bank/core/requests/http-error';
import { Drawn } from '../testing/drawn';
import { Load, WAIT_TOGETHER } from './load';
import { LoadComponent } from './load-view';

let answers: Subject<string[]>[];
/**
 * `push` returns the new length, so one less is the index of the subject just added: 1 - 1 = 0 for
 * the first read.
 */
const ask = () => answers[answers.push(new Subject()) - 1];
beforeEach(() => {
  answers = [];
});

describe('what a screen loads', () => {
  let list: Load<string[]>;
  const seen = () => [list.state(), ...list.items()];

  beforeEach(() => {
    // Must come before `load()`, which starts its timers at once.
    vi.useFakeTimers();
    list = TestBed.runInInjectionContext(() => new Load(ask));
    list.load();
  });
  afterEach(() => vi.useRealTimers());

  it('is late, then failed, when the bank stays silent, and recovers with the next load', () => {
    vi.advanceTimersByTime(WAIT_TOGETHER);
    expect(seen()).toEqual(['late']);
    // The limit counts from the start of the load, so with the 2500 ms already spent this step is
    // sure to pass it.
    vi.advanceTimersByTime(GIVE_UP_AFTER);
    expect(seen()).toEqual(['failed']);
    list.load();
    answers[1].next(['a']);
    // The answer has cancelled the timers of its load, so neither "late" nor "failed" may come
    // after it.
    vi.advanceTimersByTime(GIVE_UP_AFTER);
    expect(seen()).toEqual(['ready', 'a']);
  });

  it('does not take an end without an answer for an empty list', () => {
    answers[0].complete();
    expect([list.hasFailed, list.isEmpty]).toEqual([true, false]);
  });

  it('keeps its items while it is read again, and is emptied by an empty answer', () => {
    answers[0].next(['a']);
    list.load();
    expect([...seen(), list.needsPlaceholder]).toEqual(['loading', 'a', false]);
    answers[1].next([]);
    expect(list.isEmpty).toBe(true);
  });

  it('does not show the answer to one question while another is asked', () => {
    answers[0].next(['a']);
    list.loadAnew();
    expect([...seen(), list.needsPlaceholder]).toEqual(['loading', true]);
  });

  it('ignores the answer to an earlier load, and to one that a value at hand has overtaken', () => {
    list.load();
    // The second `load()` has unsubscribed from this subject, so its value reaches nobody.
    answers[0].next(['old']);
    expect(seen()).toEqual(['loading']);
    list.set(['at hand']);
    answers[1].next(['old']);
    expect(seen()).toEqual(['ready', 'at hand']);
  });

  // Index 1 is the load that carries `onEnd`; a later load ends it by taking its place.
  it.each<[string, () => void]>([
    ['an answer', () => answers[1].next([])],
    ['an error', () => answers[1].error(HttpError.create('Нет'))],
    ['a bare end', () => answers[1].complete()],
    ['a later load', () => list.load()],
  ])('tells whoever waits of %s', (_, end) => {
    const onEnd = vi.fn();
    list.load(onEnd);
    expect(onEnd).not.toHaveBeenCalled();
    end();
    expect(onEnd).toHaveBeenCalledOnce();
  });
});

@Component({
  imports: [LoadComponent],
  template: `
    <tv-load [of]="deposits" failed="Не удалось загрузить вклады" empty="Вкладов нет">
      @for (deposit of deposits.items(); track deposit) {
        <p>{{ deposit }}</p>
      }
    </tv-load>
  `,
})
class DepositsComponent {
  readonly deposits = new Load(ask);

  constructor() {
    this.deposits.load();
  }
}

describe('the view of a load', () => {
  it('goes from the placeholder through a failure and "Повторить" to content and emptiness', async () => {
    const block = await Drawn.of(DepositsComponent);
    const seen = async () => {
      await block.set();
      return block.has('[aria-label="Загрузка"]') ? 'placeholder' : block.texts('p').join();
    };
    expect(await seen()).toBe('placeholder');

    answers[0].error(HttpError.create('Нет', 204));
    expect(await seen()).toBe('Не удалось загрузить вклады');
    expect(block.component.deposits.error()?.ErrorCode).toBe('204');

    await block.tap('button');
    // A failure leaves no value to show meanwhile, so the retry goes back to the placeholder.
    expect(await seen()).toBe('placeholder');
    answers[1].next(['Доходный']);
    expect(await seen()).toBe('Доходный');

    block.component.deposits.load();
    answers[2].next([]);
    expect(await seen()).toBe('Вкладов нет');
  });
});
