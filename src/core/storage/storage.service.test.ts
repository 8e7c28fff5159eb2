/*
 * Checks the prefixed JSON store on local storage: what it writes and removes, how it answers
 * values and texts it can't handle, and how it carries on when access to the browser's storage
 * throws.
 */
import { StorageService, StorageType } from './storage.service';

describe('StorageService', () => {
  let storage: StorageService;

  beforeEach(() => {
    localStorage.clear();
    storage = new StorageService(StorageType.Local);
  });

  it('stores JSON behind the prefix and removes nothing but its own', () => {
    localStorage.setItem('tabSession', '5');
    expect(storage.setValue('a', { x: 1 })).toBe(true);
    expect(localStorage.getItem('myApp_storage__a')).toBe('{"x":1}');
    expect(storage.getValue('a')).toEqual({ x: 1 });
    expect(storage.keys()).toEqual(['a']);

    // Null has a JSON text, so it takes up a key of its own, which `resetAll` must remove too.
    storage.setValue('b', null);
    storage.resetAll();
    expect(Object.keys({ ...localStorage })).toEqual(['tabSession']);
  });

  it('tells what can not be stored and reads broken texts as nothing', () => {
    const cycle: { self?: unknown } = {};
    cycle.self = cycle;
    expect(storage.setValue('a', cycle)).toBe(false);
    // Written past the service, because `setValue` itself stores only valid JSON.
    localStorage.setItem('myApp_storage__a', '{broken');
    expect(storage.getValue('a')).toBeNull();
    expect(() => storage.getValue('')).toThrow('Key param is required');
    expect(() => storage.setValue('', 1)).toThrow('Key param is required');
  });

  it('goes on in memory where the browser blocks its storage', () => {
    const blocked = vi.spyOn(window, 'localStorage', 'get').mockImplementation(() => {
      throw new DOMException('blocked', 'SecurityError');
    });
    // The first service puts a map in place of `window.localStorage`; the second one and the bare
    // name then find that same map.
    new StorageService(StorageType.Local).setValue('a', 1);
    expect(new StorageService(StorageType.Local).getValue('a')).toBe(1);
    expect(localStorage.getItem('myApp_storage__a')).toBe('1');
    blocked.mockRestore();
    // `storage` took hold of the real storage before the block, so the value in the map never
    // reached it.
    expect(storage.getValue('a')).toBeNull();
  });
});
