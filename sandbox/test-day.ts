/// <reference types="node" />
/*
 * Whatever the calendar says, tests run in Moscow on an ordinary Tuesday in the middle of a month,
 * from three in the afternoon on. `DAYS=34` before a run of tests moves it by so many days. Each
 * program of a test imports this file; a page is given `shiftClock` and `clockAhead`.
 */
const START = '2026-03-17T15:00+03:00';

export const timezoneId = 'Europe/Moscow';
process.env['TZ'] = timezoneId;

/** Puts `Date` ahead of the real clock. It must use nothing around it, since pages run it, too. */
export function shiftClock(milliseconds: number): void {
  // The real one, also when the clock has been shifted before.
  const RealDate = Date.prototype.constructor as DateConstructor;
  const now = () => RealDate.now() + milliseconds;
  globalThis.Date = new Proxy(RealDate, {
    construct: (target, parts, type) =>
      Reflect.construct(target, parts.length ? parts : [now()], type) as Date,
    get: (target, name) => (name === 'now' ? now : Reflect.get(target, name)),
  });
}

// The programs that this one starts inherit it, so all their clocks agree.
const { env } = process;
env['CLOCK_AHEAD'] ??= String(Date.parse(START) - Date.now() + Number(env['DAYS'] ?? 0) * 864e5);
export const clockAhead = Number(env['CLOCK_AHEAD']);
shiftClock(clockAhead);
