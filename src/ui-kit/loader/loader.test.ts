import { Drawn } from '../testing/drawn';
import { LoaderComponent } from './loader';

it('the loader is there only while loading, on the ground that was chosen last', async () => {
  const drawn = await Drawn.of(LoaderComponent, { typeBg: 'black' });
  expect(drawn.has('.loader')).toBe(false);
  for (const [inputs, look] of [
    [{ loading: true }, '.loader_black'],
    [{ customCssClass: 'loader_blur' }, '.loader_blur'],
    [{ typeBg: 'white' }, '.loader_white'],
    [{ customCssClass: 'loader_height_transparent' }, '.loader_color'],
    [{ customCssClassSize: 'mainloader_s' }, '.loader__item_small'],
  ] as const) {
    await drawn.set(inputs);
    expect(drawn.has(look), look).toBe(true);
  }
  await expect(drawn.set({ typeBg: 'red' })).rejects.toThrow();
});
