import { QrScanner, ScanSign } from '../qr-scanner';

export class NativeQrScanner extends QrScanner {
  readonly isAvailable = true;

  async scan(sign: ScanSign): Promise<string | null> {
    // The plugin brings a large library along that only a browser needs.
    const { CapacitorBarcodeScanner, CapacitorBarcodeScannerTypeHint: Code } =
      await import('@capacitor/barcode-scanner');
    try {
      // It looks for one kind of code or for all.
      const { ScanResult, format } = await CapacitorBarcodeScanner.scanBarcode({ hint: Code.ALL });
      if (format !== Code.QR_CODE && format !== Code.AZTEC) return null;
      // By itself: a phone that can't give it has read the code all the same.
      setTimeout(give, 0, sign);
      return ScanResult;
    } catch {
      return null;
    }
  }
}

/** The web view keeps still while it lies behind the camera. */
function give(sign: ScanSign): void {
  if (document.hidden) {
    document.addEventListener('visibilitychange', () => give(sign), { once: true });
  } else if (sign === 'tone') {
    sound();
  } else {
    // An iPhone's web view can't.
    navigator.vibrate?.(100);
  }
}

function sound(): void {
  const speaker = new AudioContext();
  const [tone, volume] = [speaker.createOscillator(), speaker.createGain()];
  tone.frequency.value = 1000;
  volume.gain.value = 0.2;
  tone.connect(volume).connect(speaker.destination);
  tone.onended = () => void speaker.close();
  tone.start();
  tone.stop(speaker.currentTime + 0.15);
}
