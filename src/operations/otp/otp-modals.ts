export { OtpConfirmationComponent } from './otp-confirmation';
export { OtpErrorModalComponent } from './otp-error-modal';
