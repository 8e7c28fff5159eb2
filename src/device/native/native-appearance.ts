import { Keyboard as KeyboardPlugin } from '@capacitor/keyboard';
import { StatusBar as StatusBarPlugin, Style } from '@capacitor/status-bar';
import { TextZoom as TextZoomPlugin } from '@capacitor/text-zoom';
import { Keyboard } from '../keyboard';
import { StatusBar } from '../status-bar';
import { TextZoom } from '../text-zoom';

/** A phone that lacks one of these goes on without it. */
function quietly(call: Promise<unknown>): void {
  call.catch(() => undefined);
}

export class NativeStatusBar extends StatusBar {
  setColour(colour: string): void {
    quietly(StatusBarPlugin.setOverlaysWebView({ overlay: false }));
    quietly(StatusBarPlugin.setBackgroundColor({ color: colour }));
    quietly(StatusBarPlugin.setStyle({ style: Style.Dark }));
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
