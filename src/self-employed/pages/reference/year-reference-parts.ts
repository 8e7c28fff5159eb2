import { IonContent } from '@ionic/angular/ion-content';
import { SelectControl } from '@bank/forms/pickers/select/simple/select-control';
import { SettingsPageCss } from '@bank/settings-profile/widgets/settings-page/settings-page-css';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { IconComponent } from '@bank/ui-kit/icon/icon';
import { LoadComponent } from '@bank/ui-kit/load/load-view';

/** What the template of both references is made of. */
export const YearReferenceParts = [
  IconComponent,
  IonContent,
  LoadComponent,
  NewHeaderComponent,
  SelectControl,
  SettingsPageCss,
  UiButtonComponent,
] as const;
