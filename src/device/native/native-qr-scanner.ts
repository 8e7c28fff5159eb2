import { QrScanner } from '../qr-scanner';

export class NativeQrScanner extends QrScanner {
  readonly isAvailable = true;

  async scan(): Promise<string | null> {
    // The plugin brings a large library along that only a browser needs.
    const { CapacitorBarcodeScanner, CapacitorBarcodeScannerTypeHint: Code } =
      await import('@capacitor/barcode-scanner');
    try {
      // It looks for one kind of code or for all.
      const { ScanResult, format } = await CapacitorBarcodeScanner.scanBarcode({ hint: Code.ALL });
      return format === Code.QR_CODE || format === Code.AZTEC ? ScanResult : null;
    } catch {
      return null;
    }
  }
}
