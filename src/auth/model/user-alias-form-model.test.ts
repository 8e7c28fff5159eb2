import { UserAliasFormModel } from './user-alias-form-model';
import { readUserInfo } from './user-credentials-model';
import { UserInfoModel } from './user-info-model';

it('fills both editors of the text alias, and leaves alone an alias that the bank does not name', () => {
  const form = new UserAliasFormModel();
  const fill = (aliases: object) => form.initModel(new UserInfoModel(readUserInfo(aliases)));
  fill({ NumericAlias: '77' });
  fill({ TextAlias: 'petr', NumericAlias: '' });
  form.initModel(null);
  expect(form.Form.value).toEqual({ NumericAlias: '77', TextAlias: 'petr', TextAliasWeb: 'petr' });
});
