import { bootstrapApplication } from '@angular/platform-browser';
import { log } from './core/diagnostics/log';
import { appConfig } from './shell/app.config';
import { RootComponent } from './shell/root/root';

bootstrapApplication(RootComponent, appConfig).catch((error: unknown) => log(error));
