import { Keyboard as KeyboardPlugin } from '@capacitor/keyboard';
import { StatusBar as StatusBarPlugin, Style } from '@capacitor/status-bar';
import { TextZoom as TextZoomPlugin } from '@capacitor/text-zoom';
import { DeviceFacts } from '../device-facts';
import { Keyboard } from '../keyboard';
import { StatusBar } from '../status-bar';
import { TextZoom } from '../text-zoom';

/** A phone that lacks one of these goes on without it. */
function quietly(call: Promise<unknown>): void {
  call.catch(() => undefined);
}

export class NativeStatusBar extends StatusBar {
  constructor(private readonly _facts: DeviceFacts) {
    super();
  }

  setColour(colour: string): void {
    const { platform, systemVersion } = this._facts;
    // From this version on, Android colours no bar: the light page shows through.
    const isClear = platform === 'android' && parseInt(systemVersion, 10) >= 15;
    quietly(StatusBarPlugin.setOverlaysWebView({ overlay: false }));
    quietly(StatusBarPlugin.setBackgroundColor({ color: colour }));
    // The style is named after what lies beneath the signs.
    quietly(StatusBarPlugin.setStyle({ style: isClear ? Style.Light : Style.Dark }));
  }
}

export class NativeTextZoom extends TextZoom {
  switchOff(): void {
    quietly(TextZoomPlugin.set({ value: 1 }));
  }
}

export class NativeKeyboard extends Keyboard {
  hide(): void {
    quietly(KeyboardPlugin.hide());
  }
}
