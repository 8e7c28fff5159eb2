/*
 * Opens dialogs through the modal service, taps them and checks what is left on the screen and
 * what their subscribers were told. Root draws a page with a hint and a sheet beside modal-places;
 * before each test the module is configured, the shared sheet signal is reset and Root is drawn.
 * The detail and the frame are drawn on their own, without the service.
 */
import { ChangeDetectorRef, Component, inject, signal, viewChild } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { ModalService } from '@bank/core/modal/modal.service';
import { GoBackEventService } from '@bank/core/navigation/go-back-event.service';
import { HttpError } from '@bank/core/requests/http-error';
import { ModalLayerComponent } from '../modals/modal-layer';
import { ModalPlacesComponent } from '../modals/modal-places';
import { provideUiKit } from '../provide-ui-kit';
import { Drawn } from '../testing/drawn';
import { ActionsModalComponent } from './actions-modal';
import { DetailModalComponent } from './detail-modal';
import { HintComponent } from './hint';
import { IframeModalComponent } from './iframe-modal';

/**
 * Stands outside the page, so a test can open the sheet and still read its state once the page has
 * left.
 */
const hasSheet = signal(false);

@Component({
  selector: 'app-page',
  imports: [HintComponent, ModalLayerComponent],
  template: `
    <label>
      <input type="checkbox" />
      <tv-hint hint="Раз\\nдва<img src=x onerror=steal()>" />
    </label>
    <section>
      <modal-layer [visible]="hasSheet()" (onClose)="hasSheet.set(false)">
        <p modal-layer-body>Период</p>
      </modal-layer>
    </section>
  `,
})
class Page {
  readonly hasSheet = hasSheet;
  /**
   * Lets a test take the page out of change detection.
   */
  readonly view = inject(ChangeDetectorRef);
}

@Component({
  imports: [ModalPlacesComponent, Page],
  template: `
    @if (hasPage()) {
      <app-page />
    }
    <modal-places />
  `,
})
class Root {
  readonly hasPage = signal(true);
  readonly page = viewChild.required(Page);
}

/**
 * Only toBack is replaced, by a counter. The rest of the service runs, so a test sees whether
 * goBack led to a real step back or was held up by a message.
 */
class Back extends GoBackEventService {
  readonly toBack = vi.fn();
}

let root: Drawn<Root>;
let modals: ModalService;

beforeEach(async () => {
  hasSheet.set(false);
  TestBed.configureTestingModule({
    providers: [
      provideUiKit(),
      provideRouter([{ path: '**', children: [] }]),
      { provide: GoBackEventService, useClass: Back },
    ],
  });
  modals = TestBed.inject(ModalService);
  root = await Drawn.of(Root);
});

it('a hint opens its cleaned text, and the row around it hears nothing', async () => {
  await root.tap('[aria-label=Подсказка]');
  // The hint holds a backslash and the letter n, not a line break, and they must come out as one.
  // The image stays but loses its onerror.
  expect(root.all('.modal_hint .helpTooltipText')[0].innerHTML).toBe('Раз<br>два<img src="x">');
  // The checkbox of the surrounding label shows whether the tap was heard there.
  expect(root.has(':checked')).toBe(false);
});

it("a page's open sheet leaves with its page", async () => {
  hasSheet.set(true);
  await root.set();
  // The sheet is declared in the page but drawn in modal-places, so removing the page must also
  // clear it from there.
  expect(root.texts('modal-places .modal-layer')).toEqual(['Период']);
  root.component.hasPage.set(false);
  await root.set();
  expect([root.has('.modalContainer'), modals.IsOpenModal]).toEqual([false, false]);
});

it("a page's open sheet does not stay over the page that follows, and its page knows", async () => {
  hasSheet.set(true);
  await root.set();
  // The toolkit keeps the page beneath the next one, and no longer draws it.
  root.component.page().view.detach();
  // The detached page is no longer checked, so this event alone has to close the sheet and set
  // hasSheet to false.
  root.all('app-page')[0].dispatchEvent(new Event('ionViewWillLeave'));
  await root.set();
  expect(root.has('.modalContainer')).toBe(false);
  expect([modals.IsOpenModal, hasSheet()]).toEqual([false, false]);
});

describe('a message', () => {
  it("tells its end once, then leads where the error's button says", async () => {
    const error = HttpError.create('Срок истёк');
    error.Data = { title: 'К картам', route: '/cards' };
    const ends = vi.fn();
    modals.showError(error)?.instance.close.subscribe(ends);
    await root.set();
    const [button] = root.all('.message .ui-btn');
    expect(button.textContent).toContain('К картам');
    // Both clicks come in one turn, before a redraw could remove the button; the end must still be
    // told once.
    button.click();
    button.click();
    // closeLayer tells the end before it navigates, so once the address is /cards the call to ends
    // has been made.
    await vi.waitFor(() => expect(TestBed.inject(Router).url).toBe('/cards'));
    expect(ends.mock.calls).toEqual([[false]]);
  });

  it('that another has replaced takes no step back, and the last one frees the way', async () => {
    const back = TestBed.inject(GoBackEventService) as Back;
    const replaced = vi.fn();
    modals.showInfo('Первое')?.instance.close.subscribe(replaced);
    await root.set();
    const last = vi.fn();
    modals.showSuccess('Второе')?.instance.close.subscribe(last);
    await root.set();
    back.goBack();
    await vi.waitFor(() => expect(last).toHaveBeenCalledOnce());
    // The first message was destroyed, not closed, so its subscriber hears nothing. The step back
    // was spent on closing the second.
    expect([replaced.mock.calls, back.toBack.mock.calls]).toEqual([[], []]);
    // Each message has released its own hold by now, one when destroyed and one when closed, so
    // this step goes through.
    back.goBack();
    expect(back.toBack).toHaveBeenCalledOnce();
  });
});

it('a list of actions delivers the tapped one and leaves the closing to its caller', async () => {
  const container = modals.showModal(ActionsModalComponent);
  const chosen = vi.fn();
  container?.InnerComponent?.instance.submit.subscribe(chosen);
  const actions = [
    { Title: 'PDF', Icon: 'download', Action: 'download' },
    { Title: 'Поделиться', Icon: 'export', Action: 'share' },
  ];
  // As in HintComponent, the component gets its content before the container opens.
  container?.InnerComponent?.instance.initialize(actions, 'Реквизиты');
  void container?.open({ heightModal: 'auto' });
  await root.set();
  const name = root.all('[role=dialog]')[0].getAttribute('aria-labelledby');
  expect(document.getElementById(String(name))?.textContent).toBe('Реквизиты');
  await root.tap('.actions-button-modal', 1);
  // Index 1 is the second action, hence "share". The dialog is still open because submit alone
  // closes nothing.
  expect([chosen.mock.calls, modals.IsOpenModal]).toEqual([[['share']], true]);
});

it('a detail shows its text without the title, and tells when it has been read', async () => {
  const detail = await Drawn.of(DetailModalComponent);
  const read = vi.fn();
  detail.component.submit.subscribe(read);
  detail.component.initialize('<b>Условия</b><script>steal()</script>', 'Согласие');
  await detail.set();
  await detail.tap('button');
  // "Ок" is the button's own label; neither the title nor the script's content may appear beside
  // the text.
  expect([detail.text, read.mock.calls.length]).toEqual(['УсловияОк', 1]);
});

it('a frame shows web pages only, and none may lead the application away', async () => {
  const frame = await Drawn.of(IframeModalComponent);
  frame.component.initialize('https://bank.example/rates');
  await frame.set();
  // The frame must have a sandbox, and one that does not grant top navigation, with which the
  // framed page could replace the application.
  expect(frame.has('iframe[sandbox]:not([sandbox*=top-navigation])')).toBe(true);
  frame.component.initialize('javascript:steal()');
  await frame.set();
  // This address yields nothing to frame, so both the frame and the loader give way to the error.
  expect([frame.has('iframe, .loader'), frame.text]).toEqual([
    false,
    'Что-то пошло не так. Попробуйте позже.',
  ]);
});
