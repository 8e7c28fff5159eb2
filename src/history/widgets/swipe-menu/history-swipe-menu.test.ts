/*
 * Clicks a locked and an active item and checks what the output and the surrounding element hear.
 */
import { TestBed } from '@angular/core/testing';
import { OperationActionMenuItemModel } from '../../model/operation-action-menu-item-model';
import { HistorySwipeMenuComponent } from './history-swipe-menu';

it('tells the action of an active item only, and never the row underneath', async () => {
  const fixture = TestBed.createComponent(HistorySwipeMenuComponent);
  fixture.componentRef.setInput('items', [
    new OperationActionMenuItemModel({ title: 'Шаблон', action: 'template', active: false }),
    OperationActionMenuItemModel.createModel('repeat'),
  ]);
  // Both listeners write here, so a press that bubbled would show up as 'row' next to the action.
  const heard: string[] = [];
  const menu = fixture.nativeElement as HTMLElement;
  fixture.componentInstance.select.subscribe((action) => heard.push(action));
  menu.addEventListener('click', () => heard.push('row'));
  // The buttons exist only once the template has rendered.
  await fixture.whenStable();

  menu.querySelectorAll('button').forEach((button) => button.click());
  expect(heard).toEqual(['repeat']);
});
