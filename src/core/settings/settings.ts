import { EndpointOptions } from '../requests/endpoint-config';
import { AppOptionsRecord } from './app-options';
import { DevToolsRecord } from './dev-tools-options';
import { FormControlSettings } from './form-control-options';
import { TransferRecord } from './payment-options';
import { SdpSmsTrafficRecord } from './sdp-sms-traffic-options';

/** The settings file. Every key may be absent; what no option holder takes is read from here. */
export interface Settings extends EndpointOptions, AppOptionsRecord {
  /** The payments to vendors; without a final slash. */
  vendorsApiEndPoint?: string;
  /** The operator of the Faster Payments System: its domain, and the hosts of its links within it. */
  fpsOperator?: { domain: string; subscriptionHost: string; paymentHost: string };
  /** The address of the outside service whose payment codes serve several banks. */
  multiBankQrLink?: string;
  callCenterPhone?: string;
  /** The log-in of the chat service; its path ends in "/v1/auth". */
  chatAuthEndpoint?: string;
  /** The outside chat widget: its number, and the address of its script. */
  chatWidget?: { id: number; script: string };
  /** The page of security recommendations; the bank's site unless named. */
  securityPage?: string;
  /** The card partner's lines, as they are shown: for its card, and for its platform. */
  partnerHotlines?: [string, string];
  /** The bank's technical support, as it is shown; the contact centre unless named. */
  supportPhone?: string;
  /** Who provides the electronic receipts of utilities, as the client knows the company. */
  utilityCompany?: string;
  /** The bank's official site, with its scheme. */
  bankSite?: string;
  /** The bank's page about its programmes of restructuring; `bankSite` unless named. */
  restructuringLink?: string;
  /** The page of the bank's privacy policy. */
  privacyPolicyLink?: string;
  /** The support of the tax service for the self-employed, as it is shown. */
  taxSupportPhone?: string;
  /** The tax service's site about the regime for the self-employed. */
  taxServiceSite?: string;
  /** The bank's page with the tariffs for the operations of private clients. */
  tariffsLink?: string;
  /** The bank's page of offices and cash machines. */
  atmLink?: string;
  /** The central bank's page about its application for checking banknotes. */
  banknotesLink?: string;
  /** A secret of the deployment: never logged or shown. So are the `stubs`. */
  dadataApiKey?: string;
  defaultRegion?: { name: string; id: string };
  /** Quiet time, in milliseconds, before a search is sent. */
  defaultRequestDebounceTime?: number;
  /** The temporary password after a recovery, plain and in its wrapped form. */
  stubs?: { reset: string; recovery: string };
  /** The identification through the national biometric system. */
  biometricSystem?: {
    /** The bank's six digits there. */
    bankId: string;
    /** Of the verification: its path is "/sign/adapter/servlets/api/v1". */
    adapter: string;
    /** On the site of the internet bank, "/ubs/result" and "/ubs". */
    resultAddress: string;
    returnAddress: string;
    /** The bank's page about the service. */
    infoPage: string;
  };
  formControls?: FormControlSettings;
  devTools?: DevToolsRecord;
  transfer?: TransferRecord;
  sdpSmsTraffic?: SdpSmsTrafficRecord;
}
