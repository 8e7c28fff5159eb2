import { Component, inject, signal, ViewEncapsulation } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { SessionIdStoreService } from '@bank/core/storage/session-id-store.service';
import { BiometricPrompt } from '@bank/device/biometric-prompt';
import { Contacts } from '@bank/device/contacts';
import { Files } from '@bank/device/files';
import { ShareSheet } from '@bank/device/share-sheet';
import { UiButtonComponent } from '@bank/ui-kit/button/button';
import { SampleComponent } from '../widgets/sample';
import { ShowcasePageComponent } from '../widgets/showcase-page';

const TEXT = 'Счёт 40817810000000000001';

/** Tries what a phone offers, on a real one, the emulated one or in a browser. */
@Component({
  imports: [SampleComponent, ShowcasePageComponent, UiButtonComponent],
  template: `
    <showcase-page title="Устройство">
      <showcase-sample caption="Вкладки браузера">
        <p role="status" aria-label="Вкладки">
          {{ isSecondTab() ? 'Приложение уже открыто в другой вкладке' : 'Это первая вкладка' }}
        </p>
      </showcase-sample>
      <showcase-sample caption="Ответ устройства">
        <p role="status" aria-label="Ответ">{{ answer() }}</p>
      </showcase-sample>
      <div class="device-sample">
        @for (trial of trials; track trial.title) {
          <tv-ui-button type="secondary" (onClick)="run(trial.act)">{{ trial.title }}</tv-ui-button>
        }
      </div>
    </showcase-page>
  `,
  styles: '.device-sample { display: grid; gap: var(--gap-2); }',
  encapsulation: ViewEncapsulation.None,
})
export class DeviceShowcasePage {
  private readonly _files = inject(Files);
  private readonly _sheet = inject(ShareSheet);
  private readonly _biometrics = inject(BiometricPrompt);
  private readonly _contacts = inject(Contacts);

  protected readonly isSecondTab = toSignal(inject(SessionIdStoreService).checkMultiTab());
  protected readonly answer = signal('Ещё ничего не спрашивали');
  protected readonly trials: { title: string; act: () => Promise<unknown> }[] = [
    {
      title: 'Проверить биометрию',
      act: () =>
        this._biometrics.show({
          title: 'Проверка',
          description: 'Подтвердите, что это вы',
          cancelButtonTitle: 'Отмена',
          fallbackButtonTitle: '',
        }),
    },
    { title: 'Сосчитать контакты', act: async () => (await this._contacts.find()).length },
    {
      title: 'Сохранить файл',
      act: async () => (await this._files.save(await this._write())).fullPath,
    },
    { title: 'Открыть файл', act: async () => this._files.open(await this._write()) },
    {
      title: 'Поделиться файлом',
      act: async () => this._sheet.share({ file: await this._write() }),
    },
    { title: 'Поделиться текстом', act: () => this._sheet.share({ message: TEXT }) },
  ];

  protected run(act: () => Promise<unknown>): void {
    this.answer.set('Ждём ответа');
    act().then(
      (value) => this.answer.set(`Готово ${value ?? ''}`),
      ({ message, code }: { message?: string; code?: number }) =>
        this.answer.set(`Отказ: ${message ?? code}`),
    );
  }

  private _write() {
    return this._files.write('Rekvizity.txt', new Blob([TEXT], { type: 'text/plain' }));
  }
}
