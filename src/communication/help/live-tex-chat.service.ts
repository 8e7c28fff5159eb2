import { inject, Injector, Renderer2, runInInjectionContext, Service } from '@angular/core';
import { concatWith, defer, filter, interval, map, NEVER, Observable, of, take } from 'rxjs';
import { checkLink } from '@bank/core/links/check-link';
import { ModalService } from '@bank/core/modal/modal.service';
import { AsSheet, openModal } from '@bank/core/modal/open-modal';
import { onDisplay } from '@bank/core/navigation/on-display';
import { SettingsLoader } from '@bank/core/settings/settings-loader';

interface Widget {
  showWelcomeWindow(): void;
  hideActiveWindow(): void;
  hideLabel(): void;
  hideChatLabel(): void;
}

const TICK = 100;
const TICKS = 100;

const widget = () => (window as { LiveTex?: Partial<Widget> }).LiveTex;

/** Drives the outside chat widget. In modal mode, which is the application's, the help screen stands in for it. */
@Service({ factory: () => inModalMode() })
export class LiveTexChatService {
  private readonly _modals = inject(ModalService);
  private readonly _injector = inject(Injector);
  private _isModal = false;
  private _isInitialised = false;
  private _isOpen = false;

  get chatIsOpen(): boolean {
    return this._isOpen;
  }

  /** Outside modal mode the widget is loaded for a listener, who hears nothing unless it answers in ten seconds. */
  initialize(
    renderer: Renderer2 | null,
    isModal?: boolean,
    modalSwitch?: unknown,
  ): Observable<void> {
    if (isModal && modalSwitch) {
      this._isModal = true;
      return of(undefined);
    }
    return defer(() => {
      if (!renderer || this._isInitialised || !addScript(renderer)) return NEVER;
      return interval(TICK).pipe(
        take(TICKS),
        filter(() => !!widget()?.hideLabel),
        concatWith(NEVER),
        take(1),
        map(() => {
          this.hideLabel();
          this._isInitialised = true;
        }),
      );
    });
  }

  async showChat(): Promise<void> {
    if (this._isModal) {
      const isHere = runInInjectionContext(this._injector, onDisplay);
      try {
        const { ChatInfoComponent } = await import('../widgets/chat-info/chat-info');
        if (!isHere()) return;
        return await openModal(this._modals, ChatInfoComponent, undefined, AsSheet)?.opened;
      } catch (error) {
        return void this._modals.showError(error);
      }
    }
    widget()?.showWelcomeWindow?.();
    this._isOpen = !!widget();
  }

  hideChat(): void {
    if (this._isModal) return;
    widget()?.hideActiveWindow?.();
    this._isOpen = false;
  }

  hideLabel(): void {
    if (this._isModal) return;
    widget()?.hideLabel?.();
    widget()?.hideChatLabel?.();
  }
}

function inModalMode(): LiveTexChatService {
  const service = new LiveTexChatService();
  service.initialize(null, true, true);
  return service;
}

/** False without an address over https. */
function addScript(renderer: Renderer2): boolean {
  const { id, script: address } = SettingsLoader.Instance.chatWidget ?? {};
  const link = checkLink(address?.replace(/^\/\//, 'https://'));
  if (link?.kind !== 'web' || !link.isSecure) return false;
  Object.assign(window, { liveTex: true, liveTexID: id, liveTex_object: true });
  const script = renderer.createElement('script') as HTMLScriptElement;
  Object.assign(script, { type: 'text/javascript', async: true, src: link.address });
  renderer.appendChild(document.body, script);
  return true;
}
