/*
 * Checks the header and both tab strips as drawn components, through taps and the resulting text.
 * The header tests count calls of the replaced back service against the component's own output,
 * and switch an open calendar on through the modal service. The tab tests share one helper that
 * builds a model, taps two tabs and hands back what was emitted and what is marked, so that the
 * two components can be compared on the same steps.
 */
import { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { ModalService } from '@bank/core/modal/modal.service';
import { GoBackEventService } from '@bank/core/navigation/go-back-event.service';
import { provideUiKit } from '../provide-ui-kit';
import { Drawn } from '../testing/drawn';
import { NewHeaderComponent } from './new-header';
import { NewTabsComponent } from './new-tabs';
import { TabListModel } from './tab-list-model';
import { TabsComponent } from './tabs';

/**
 * Shared by all tests here, hence cleared before each one; otherwise the counts would add up.
 */
const goBack = vi.fn();

beforeEach(() => {
  goBack.mockClear();
  TestBed.configureTestingModule({
    providers: [
      provideUiKit(),
      provideRouter([]),
      { provide: GoBackEventService, useValue: { goBack } },
    ],
  });
});

describe('new-header', () => {
  it('goes back by its arrow, unless the screen decides what that means', async () => {
    const drawn = await Drawn.of(NewHeaderComponent);
    const told = vi.fn();
    drawn.component.backButtonAction.subscribe(told);
    await drawn.tap('[aria-label=Назад]');
    // Exactly one of the two ways is taken: the counts go from 1 and 0 to 1 and 1, so the second
    // tap reaches the output and not the service.
    expect([goBack.mock.calls.length, told.mock.calls.length]).toEqual([1, 0]);
    await drawn.set({ disableBackButtonAction: true });
    await drawn.tap('[aria-label=Назад]');
    expect([goBack.mock.calls.length, told.mock.calls.length]).toEqual([1, 1]);
  });

  it('goes one step back by a double click', async () => {
    const [arrow] = (await Drawn.of(NewHeaderComponent)).all('[aria-label=Назад]');
    // Browsers number the clicks of a quick series in `detail`, so a double click arrives as two
    // events with 1 and 2.
    for (const detail of [1, 2]) arrow.dispatchEvent(new MouseEvent('click', { detail }));
    expect(goBack).toHaveBeenCalledTimes(1);
  });

  it("leaves a page while a calendar is open, but never the calendar's own frame", async () => {
    const drawn = await Drawn.of(NewHeaderComponent, { label: 'Выписка' });
    TestBed.inject(ModalService).IsOpenCalendarModel = true;
    await drawn.set();
    expect(drawn.text).toBe('');
    // Being a modal's header outweighs the calendar that is still open.
    await drawn.set({ isModalHeader: true });
    expect(drawn.texts('h1')).toEqual(['Выписка']);
  });
});

describe('tabs', () => {
  async function strip(type: Type<NewTabsComponent | TabsComponent>, inputs = {}) {
    const model = new TabListModel([
      { action: 'week', title: 'Неделя' },
      { action: 'month', title: 'Месяц' },
      { action: 'year', title: 'Год', isLocked: true },
    ]);
    const drawn = await Drawn.of(type, { model, ...inputs });
    const chosen: unknown[] = [];
    drawn.component.onChangeTab.subscribe((action) => chosen.push(action));
    // Index 1 is the free 'month' and index 2 the locked 'year', which must neither be emitted nor
    // become active.
    await drawn.tap('[role=tab]', 1);
    await drawn.tap('[role=tab]', 2);
    // A function, so that a test can read the marked tab again after it has changed the model.
    return { model, drawn, chosen, active: () => drawn.texts('[aria-selected=true]') };
  }

  it('new-tabs marks the tapped chip itself; a locked one does nothing', async () => {
    const { chosen, active } = await strip(NewTabsComponent);
    expect([chosen, active()]).toEqual([['month'], ['Месяц']]);
  });

  it.each([false, true])('tv-tabs, new design %s, waits for its owner', async (newDesign) => {
    const { model, drawn, chosen, active } = await strip(TabsComponent, { newDesign });
    // The tap is emitted, yet the mark stays on the first tab until the owner sets the active one
    // in the model.
    expect([chosen, active()]).toEqual([['month'], ['Неделя']]);
    model.setActiveTab('month');
    await drawn.set();
    expect(active()).toEqual(['Месяц']);
  });
});
