/*
 * Checks when placeholders give way to data. `SkeletonComponent` shows them while either the
 * service's flag or its own `loading` input says so, and the test moves both. `Screen` projects
 * one paragraph for each state, so the text tells which is drawn.
 */
import { Component, input } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { SkeletonComponent } from './skeleton';
import { SkeletonService } from './skeleton.service';

@Component({
  imports: [SkeletonComponent],
  template: `
    <tv-skeleton [loading]="loading()">
      <p main-content>data</p>
      <p skeleton-content>shapes</p>
    </tv-skeleton>
  `,
})
class Screen {
  readonly loading = input<unknown>(false);
}

it('placeholders stand while the cabinet opens and while the page waits', () => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  const fixture = TestBed.createComponent(Screen);
  const shown = (loading: unknown): string => {
    fixture.componentRef.setInput('loading', loading);
    TestBed.tick();
    return fixture.nativeElement.textContent;
  };
  const { OnInit } = TestBed.inject(SkeletonService);

  OnInit.next(true);
  vi.advanceTimersByTime(499);
  // The flag starts raised and falls after 500 ms, so at 499 it still outweighs the input's
  // `false`.
  expect(shown(false)).toBe('shapes');
  vi.advanceTimersByTime(1);
  // What is neither true nor false changes nothing.
  expect([false, 1, true, undefined, false].map(shown)).toEqual([
    'data',
    'data',
    'shapes',
    'shapes',
    'data',
  ]);
  // Raising the flag needs no timer, so the clock is not advanced here.
  OnInit.next(false);
  expect(shown(false)).toBe('shapes');
});
