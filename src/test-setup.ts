// What every unit test finds in place.

/** The test page has no layout, so no size ever changes. */
globalThis.ResizeObserver ??= class {
  observe(): void {}
  unobserve(): void {}
  disconnect(): void {}
};

// A file's first screen test also loads the screen's code, which takes seconds on a busy machine.
vi.setConfig({ testTimeout: 30_000 });
