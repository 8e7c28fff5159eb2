import { mergeApplicationConfig, Provider } from '@angular/core';
import { bootstrapApplication } from '@angular/platform-browser';
import { log } from './core/diagnostics/log';
import { AppDescriptor, AppType, AuthType, ClientType } from './core/settings/app-descriptor';
import { AppOptionsPreset } from './core/settings/app-options-preset';
import { applySettings } from './core/settings/apply-settings';
import { AmountControlDefaults } from './core/settings/form-control-options';
import { SettingsLoader } from './core/settings/settings-loader';
import { provideDevice } from './device/provide-device';
import { appConfig } from './shell/app.config';
import { RootComponent } from './shell/root/root';
import { showStartFailure } from './shell/start-failure';
import { CurrencySignOptions } from './ui-kit/amounts/currency-sign-options';

// What must hold before any screen exists. The settings file comes last: its values count.
AmountControlDefaults.ShowFastButton = true;
AppDescriptor.init({
  appType: AppType.Mobile,
  clientType: ClientType.Fl,
  authType: AuthType.Digest,
});
CurrencySignOptions.Templates['RUR'] = "<span class='currency'>₽</span>";
CurrencySignOptions.Templates['RUB'] = CurrencySignOptions.Templates['RUR'];
applySettings(AppOptionsPreset);
void start();

async function start(): Promise<void> {
  let providers: Provider[];
  try {
    [providers] = await Promise.all([
      provideDevice(),
      SettingsLoader.loadConfig('/settings/tevlar-settings.json'),
      'navigation' in window ||
        import('./core/navigation/older-navigation').then(({ install }) => install()),
    ]);
  } catch (error) {
    log(error);
    showStartFailure(start);
    return;
  }
  const config = mergeApplicationConfig(appConfig, { providers });
  bootstrapApplication(RootComponent, config).catch((error: unknown) => {
    log(error);
    showStartFailure(() => location.reload());
  });
}
