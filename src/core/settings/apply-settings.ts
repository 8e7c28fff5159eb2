import { EndpointConfig } from '../requests/endpoint-config';
import { AppOptions } from './app-options';
import { DevToolsOptions } from './dev-tools-options';
import { FormControlOptions } from './form-control-options';
import { PaymentOptions } from './payment-options';
import { SdpSmsTrafficOptions } from './sdp-sms-traffic-options';
import { Settings } from './settings';

/** Hands settings to all who hold some. Several calls add up, a later value replaces an earlier one. */
export function applySettings(settings: Settings): void {
  AppOptions.setOptions(settings);
  EndpointConfig.setOptions(settings);
  FormControlOptions.setOptions(settings.formControls);
  DevToolsOptions.setOptions(settings.devTools);
  PaymentOptions.setOptions(settings.transfer);
  SdpSmsTrafficOptions.setOptions(settings.sdpSmsTraffic);
}
