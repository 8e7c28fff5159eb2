import { booleanAttribute, Component, computed, input, ViewEncapsulation } from '@angular/core';
import { AlertComponent } from '@bank/ui-kit/alerts/alert';

const texts: Partial<Record<string, string>> = {
  ExecutionTriesCountLimitReached:
    'Для возобновления выполнения операций необходимо снова сохранить шаблон с параметрами планирования, при этом счетчик отклоненных попыток будет сброшен.',
  InsufficientFunds:
    'Для гарантированного успешного выполнения очередной операции необходимо либо пополнить счет-источник, либо изменить счет-источник, либо изменить общую сумму для всех операций по данному шаблону.',
};

/** What the bank warns of in a saved schedule: in alerts that the client may close, or in a single one that stays. */
@Component({
  selector: 'schedule-warnings',
  imports: [AlertComponent],
  template: `
    @if (inOne() && shown().length) {
      <tv-alert type="attention" withIcon [disabledParts]="bare">
        @for (text of shown(); track text) {
          <div>{{ text }}</div>
        }
      </tv-alert>
    } @else {
      @for (text of shown(); track text) {
        <tv-alert type="attention" withIcon withClose [disabledParts]="bare">{{ text }}</tv-alert>
      }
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
  readonly inOne = input(false, { transform: booleanAttribute });

  protected readonly bare = ['Header', 'Aside'];
  protected readonly shown = computed(() => this.warnings().flatMap((name) => texts[name] ?? []));
}
