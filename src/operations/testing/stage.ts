import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { Provider } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { Observable, Subject } from 'rxjs';
import { AuthorizedRequestService } from '@bank/core/requests/authorized-request.service';
import { ConfirmationRequest } from '@bank/core/requests/http-error';
import { RequestService } from '@bank/core/requests/request.service';
import { IncomingSms } from '@bank/device/incoming-sms';
import { PushMessages } from '@bank/device/push-messages';
import { ModalPlacesComponent } from '@bank/ui-kit/modals/modal-places';
import { provideUiKit } from '@bank/ui-kit/provide-ui-kit';
import { Seen } from '@bank/ui-kit/testing/seen';
import { ConfirmDataItem } from '../confirmation/protocol';

/** Items from "Id", "Id=value" or "Id=value=label"; a leading "?" makes it a field to fill. */
export function items(...lines: string[]): ConfirmDataItem[] {
  return lines.map((line) => {
    const [Id, Value, FieldLabel] = line.replace(/^\?/, '').split('=');
    const FieldType = line.startsWith('?') ? 'Input' : 'Text';
    return { Pid: { Id }, Properties: { FieldType, Value, FieldLabel } };
  });
}

export const request = (...lines: string[]) => new ConfirmationRequest('T1', items(...lines));
export const codeItems = ['?OTP', 'TriesLeft=3', 'LifeTime=120', 'Address=*2233'];

/** What a stream does, in order: its values as `read` gives them, then "end" or its error. */
export function record<Value>(
  stream: Observable<Value>,
  read: (value: Value) => unknown = (value) => value,
): unknown[] {
  const seen: unknown[] = [];
  stream.subscribe({
    next: (value) => seen.push(read(value)),
    error: (error: unknown) => seen.push({ error }),
    complete: () => seen.push('end'),
  });
  return seen;
}

/** For tests, under fake timers: the layers over a page, a phone's messages and a bank that answers when told. */
export class Stage extends Seen {
  readonly sms = new Subject<string>();
  readonly push = new Subject<{ message: string }>();
  readonly network: HttpTestingController;
  /** The `data` of every refinement that has been answered. */
  readonly answers: unknown[] = [];
  protected readonly root: HTMLElement;

  constructor(...providers: Provider[]) {
    super();
    TestBed.configureTestingModule({
      providers: [
        provideUiKit(),
        provideRouter([{ path: '**', children: [] }]),
        provideHttpClient(),
        provideHttpClientTesting(),
        { provide: RequestService, useExisting: AuthorizedRequestService },
        { provide: IncomingSms, useValue: { text$: this.sms } },
        { provide: PushMessages, useValue: { message$: this.push } },
        providers,
      ],
    });
    this.network = TestBed.inject(HttpTestingController);
    this.root = TestBed.createComponent(ModalPlacesComponent).nativeElement;
    TestBed.tick();
  }

  get cells(): HTMLInputElement[] {
    return this.all('code-cells input, #single-factor-code-text-field');
  }

  get code(): string {
    return this.cells.map(({ value }) => value).join('');
  }

  /** Lets code load, time pass and the views follow. */
  async pass(time = 0): Promise<void> {
    await vi.dynamicImportSettled();
    await vi.advanceTimersByTimeAsync(0);
    TestBed.tick();
    await vi.advanceTimersByTimeAsync(time);
    TestBed.tick();
  }

  async tap(name: string): Promise<void> {
    const button = this.button(name);
    if (!button) throw new Error(`No "${name}" in: ${this.text}`);
    button.click();
    await this.pass();
  }

  async goTo(address: string): Promise<void> {
    void TestBed.inject(Router).navigateByUrl(address);
    await this.pass();
  }

  async type(text: string, index = 0): Promise<void> {
    this.cells[index].value = text;
    this.cells[index].dispatchEvent(new Event('input'));
    await this.pass();
  }

  result(ActionResult: object): Promise<void> {
    return this.reply({ data: { response: { mcp: { Body: { ActionRs: { ActionResult } } } } } });
  }

  approve(): Promise<void> {
    return this.result({ Result: 'Approved', TransactionId: '77' });
  }

  ask(member: string, ...lines: string[]): Promise<void> {
    const mcp = { Body: { ActionRs: { [member]: items(...lines) } } };
    return this.reply({ data: { response: { thisTranId: 'T2', mcp } } }, 400);
  }

  refuse(code?: string): Promise<void> {
    return this.reply({ code, detail: 'Банк против' }, 400);
  }

  /** Answers the one refinement on its way; status 0 loses the reply. */
  async reply(body: object, status = 200): Promise<void> {
    const call = this.network.expectOne(() => true);
    const envelope = new URLSearchParams(call.request.body as string).get('data') ?? '';
    this.answers.push(JSON.parse(envelope).data);
    if (status) call.flush(body, { status, statusText: '-' });
    else call.error(new ProgressEvent('error'));
    await this.pass();
    await this.pass(1000);
  }
}
