/*
 * Checks when the sign-in form can be submitted and what it then sends, for both ways of naming
 * the client.
 */
import { LoginFormModel } from './login-form-model';
import { LoginType } from './login-model';

describe('the sign-in form', () => {
  it.each([
    [LoginType.phone, '9135551234', '', ' pass ', '9135551234'],
    [LoginType.phone, '913555123', 'demo', ' pass ', null],
    [LoginType.phone, '9135551234', 'demo', '', null],
    [LoginType.login, '913', '  demo ', ' pass ', 'demo'],
    [LoginType.login, '9135551234', '', ' pass ', null],
    [LoginType.login, '', '   ', ' pass ', null],
  ])('by %s with "%s", "%s" and "%s" sends %s', (type, phone, name, password, login) => {
    const form = new LoginFormModel();
    form.PhoneNumber.setValue(phone);
    form.Login.setValue(name);
    form.Password.setValue(password);
    // The type is set after the values, so each row also shows that a field already filled in is
    // judged by the new type.
    form.changeLoginType(type);
    const sent = form.submitEnabled ? form.toModel().toDto() : null;
    // A null login expects null, meaning that submitting is disabled. Otherwise "  demo " is sent
    // as "demo", while " pass " keeps its blanks.
    expect(sent).toEqual(login && { login, password, rememberMe: false });
  });
});
