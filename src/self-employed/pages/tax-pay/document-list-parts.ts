import { IonContent } from '@ionic/angular/ion-content';
import { ProductSumComponent } from '@bank/products/widgets/sum/product-sum';
import { SettingsPageCss } from '@bank/settings-profile/widgets/settings-page/settings-page-css';
import { AlertComponent } from '@bank/ui-kit/alerts/alert';
import { NewHeaderComponent } from '@bank/ui-kit/header/new-header';
import { SvgComponent } from '@bank/ui-kit/icon/svg';
import { LoadComponent } from '@bank/ui-kit/load/load-view';

/** What the template of both lists is made of. */
export const DocumentListParts = [
  AlertComponent,
  IonContent,
  LoadComponent,
  NewHeaderComponent,
  ProductSumComponent,
  SettingsPageCss,
  SvgComponent,
] as const;
