import { Component, computed, input, ViewEncapsulation } from '@angular/core';
import { AlertComponent } from '@bank/ui-kit/alerts/alert';

const texts: Partial<Record<string, string>> = {
  ExecutionTriesCountLimitReached:
    'Для возобновления выполнения операций необходимо снова сохранить шаблон с параметрами планирования, при этом счетчик отклоненных попыток будет сброшен.',
  InsufficientFunds:
    'Для гарантированного успешного выполнения очередной операции необходимо либо пополнить счет-источник, либо изменить счет-источник, либо изменить общую сумму для всех операций по данному шаблону.',
};

/** What the bank warns of in a saved schedule; the client may close each. */
@Component({
  selector: 'schedule-warnings',
  imports: [AlertComponent],
  template: `
    @for (text of shown(); track text) {
      <tv-alert type="attention" withIcon withClose [disabledParts]="['Header', 'Aside']">
        {{ text }}
      </tv-alert>
    }
  `,
  styles: `
    schedule-warnings {
      display: grid;
      gap: var(--gap-2);

      &:empty {
        display: none;
      }
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class ScheduleWarningsComponent {
  /** The bank's names of them; one that is not known here is not shown. */
  readonly warnings = input<readonly string[]>([]);

  protected readonly shown = computed(() => this.warnings().flatMap((name) => texts[name] ?? []));
}
