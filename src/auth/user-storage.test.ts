import { TestBed } from '@angular/core/testing';
import { firstValueFrom, forkJoin } from 'rxjs';
import { providePhone } from './testing/scripted-bank';
import { UserStorage } from './user-storage';

describe('the credentials record', () => {
  const record = { Login: 'demo', Password: 'secret', Pin: '2580', CodeWord: 'слово' };

  beforeEach(() => sessionStorage.clear());

  it('keeps no secret in a browser', async () => {
    const storage = TestBed.inject(UserStorage);
    await firstValueFrom(storage.update(record));
    expect(await firstValueFrom(storage.get())).toEqual({ Login: 'demo' });
  });

  describe('on a phone', () => {
    let storage: UserStorage;

    beforeEach(() => {
      TestBed.configureTestingModule({ providers: providePhone() });
      storage = TestBed.inject(UserStorage);
      storage.set(record);
    });

    it('loses no field to updates at the same moment', async () => {
      await firstValueFrom(
        forkJoin([storage.update({ PinCodeAttempsRemaining: 2 }), storage.update({ Pin: '1' })]),
      );
      const expected = { ...record, PinCodeAttempsRemaining: 2, Pin: '1' };
      expect(await firstValueFrom(storage.get())).toEqual(expected);
    });

    it('is not brought back by an update that follows its clearing', async () => {
      storage.setIsShownBiometricsMessage();
      storage.clear();
      await firstValueFrom(storage.update({ Login: 'second' }));
      expect(await firstValueFrom(storage.get())).toEqual({ Login: 'second' });
      expect(await firstValueFrom(storage.getIsShownBiometricsMessage())).toBeNull();
    });
  });
});
