import { IonContent } from '@ionic/angular/ion-content';
import { GenericControl } from '@bank/forms/registry/generic-control';
import { SettingsPageCss } from '@bank/settings-profile/widgets/settings-page/settings-page-css';
import { AlertComponent } from '@bank/ui-kit/alerts/alert';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { TabOnGoDirective } from '@bank/ui-kit/directives/tab-on-go.directive';
import { LoadComponent } from '@bank/ui-kit/load/load-view';
import { LoaderComponent } from '@bank/ui-kit/loader/loader';
import { SelfEmployedClientInfoComponent } from '../../widgets/client-info/client-info';
import { SelfEmployedRegisterLayoutComponent } from '../../widgets/register-layout/register-layout';

/** What the template of both registration pages is made of. */
export const RegisterPageParts = [
  AlertComponent,
  GenericControl,
  IonContent,
  LoadComponent,
  LoaderComponent,
  SelfEmployedClientInfoComponent,
  SelfEmployedRegisterLayoutComponent,
  SettingsPageCss,
  TabOnGoDirective,
  UiButtonComponent,
] as const;
