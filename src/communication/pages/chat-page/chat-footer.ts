import { Component, computed, ElementRef, inject, input, signal, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Subject, throttleTime } from 'rxjs';
import { ModalService } from '@bank/core/modal/modal.service';
import { TvTextAutoSizeDynamicDirective } from '@bank/ui-kit/directives/text-auto-size-dynamic.directive';
import { IconComponent } from '@bank/ui-kit/icon/icon';
import { ChatService } from '../../chat/chat.service';
import { ChatDraft } from '../../chat/chat-draft';
import { checkChatFile, splitFileName } from '../../chat/chat-file-rules';

const TYPING_PERIOD = 3000;

/** Where the client writes a message, or attaches one file. */
@Component({
  selector: 'chat-footer',
  imports: [IconComponent, TvTextAutoSizeDynamicDirective],
  template: `
    <form #chooserForm hidden><input #chooser type="file" (change)="attachFile($event)" /></form>
    <button
      type="button"
      class="chat-footer__button"
      aria-label="Прикрепить файл"
      [disabled]="disabled() || !!file()"
      (click)="chooser.click()"
    >
      <tv-icon name="attach" />
    </button>
    @if (file()) {
      <div class="chat-footer__file">
        <tv-icon name="success" />
        <span class="chat-file-name"
          ><span>{{ fileName() }}</span
          ><span>.{{ fileExtension() }}</span></span
        >
        <button
          type="button"
          class="chat-footer__button"
          aria-label="Удалить файл"
          (click)="clearFileInput()"
        >
          <tv-icon name="delete" />
        </button>
      </div>
    } @else {
      <textarea
        #field
        rows="1"
        maxlength="256"
        placeholder="Напишите сообщение"
        aria-label="Напишите сообщение"
        [tvTextAutoSizeDynamic]="!textValue()"
        [maxRows]="5"
        [disabled]="disabled() && !isWriting()"
        [value]="draft()"
        (focus)="isWriting.set(true)"
        (blur)="isWriting.set(false)"
        (input)="handleInput()"
      ></textarea>
    }
    <button
      type="button"
      class="chat-footer__button chat-footer__send"
      aria-label="Отправить"
      [disabled]="disabled() || !(textValue() || file())"
      (mousedown)="$event.preventDefault()"
      (click)="submit()"
    >
      <tv-icon name="send-message" />
    </button>
  `,
  host: { class: 'chat-footer' },
})
export class ChatFooterComponent {
  readonly disabled = input(true);

  /** The field has the focus. Disabled, it would lose it, and the phone's keyboard would drop. */
  protected readonly isWriting = signal(false);
  protected readonly draft = inject(ChatDraft).text;
  protected readonly textValue = computed(() => this.draft().trim());
  protected readonly file = signal<File | null>(null);
  private readonly _nameParts = computed(() => splitFileName(this.file()?.name ?? ''));
  protected readonly fileName = computed(() => this._nameParts()[0]);
  protected readonly fileExtension = computed(() => this._nameParts()[1]);
  protected readonly typing$ = new Subject<string>();

  private readonly _chat = inject(ChatService);
  private readonly _modals = inject(ModalService);
  private readonly _field = viewChild<ElementRef<HTMLTextAreaElement>>('field');
  private readonly _chooserForm = viewChild.required<ElementRef<HTMLFormElement>>('chooserForm');

  constructor() {
    this.typing$
      .pipe(throttleTime(TYPING_PERIOD), takeUntilDestroyed())
      .subscribe((text) => this._chat.sendTypingMessage(text));
  }

  protected attachFile({ target }: Event): void {
    const file = (target as HTMLInputElement).files?.[0];
    if (!file) return;
    const fault = checkChatFile(file);
    if (fault) {
      this.clearFileInput();
      this._modals.showConfirmNew(fault.title, null, null, fault.message);
      return;
    }
    this.file.set(file);
  }

  protected clearFileInput(): void {
    this._chooserForm().nativeElement.reset();
    this.file.set(null);
  }

  protected handleInput(): void {
    this.draft.set(this._field()?.nativeElement.value ?? '');
    if (this.textValue()) this.typing$.next(this.textValue());
  }

  protected submit(): void {
    const [file, field] = [this.file(), this._field()?.nativeElement];
    if (file) {
      this._chat.sendFileMessage(file);
      this.clearFileInput();
    } else if (field) {
      if (this.textValue()) this._chat.sendTextMessage(this.textValue());
      field.value = '';
      this.handleInput();
      field.focus();
    }
  }
}
