/*
 * Checks the two rules of the new password form: what a password must consist of, and that the
 * repetition equals it. The first is tested through the names of the errors on the field, the
 * second on a simulated clock.
 */
import { PasswordChangeFormModel } from './password-change-form-model';

describe('the form of a new password', () => {
  it.each([
    ['Abcdef1!', []],
    ['Abcdef1]', []],
    ['Abcdeё1!', []],
    ['Abcdef1#', ['pattern']],
    ['Abcdef1\\', ['pattern']],
    ['Abcdeж1!', ['pattern']],
    ['abcdef1!', ['pattern']],
    ['Abcde1!', ['minlength', 'pattern']],
    ['Abc de1!', ['minlength', 'pattern']],
    ['', ['required']],
  ])('finds in "%s" the faults %j', (password, faults) => {
    // "Abc de1!" has eight characters, but the field drops the blank, so seven remain and both the
    // length and the pattern fail.
    const { NewPassword } = new PasswordChangeFormModel();
    NewPassword.setValue(password);
    expect(Object.keys(NewPassword.errors ?? {})).toEqual(faults);
  });

  it('compares the two entries after a pause, and takes its word back when the first is mended', () => {
    // The clock is replaced before the form exists, so that its pause of 500 ms runs only when the
    // test advances it: nothing at 499, the error one later.
    vi.useFakeTimers();
    const form = new PasswordChangeFormModel(false);
    expect(form.EqualPasswords).toBe(false);

    form.NewPassword.setValue('Abcdef1!');
    form.RepeatNewPassword.setValue('Abcdef2!');
    vi.advanceTimersByTime(499);
    expect(form.RepeatNewPassword.errors).toBeNull();
    vi.advanceTimersByTime(1);
    expect(form.RepeatNewPassword.errors).toEqual({
      passwordFormat: { message: 'Пароли не совпадают' },
    });

    // Only the first field changes, yet the error has to vanish from the second.
    form.NewPassword.setValue('Abcdef2!');
    vi.advanceTimersByTime(500);
    expect([form.Valid, form.EqualPasswords]).toEqual([true, true]);
  });
});
