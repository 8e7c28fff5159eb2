import { Component } from '@angular/core';
import { Subject } from 'rxjs';
import { Drawn } from '../testing/drawn';
import { DialogComponent } from './dialog';

@Component({ template: 'Вопрос' })
class Question {
  readonly close = new Subject<boolean>();
}

it('dialog holds one dialog at a time, until that is closed', async () => {
  const drawn = await Drawn.of(DialogComponent);
  drawn.component.openDialogBox(Question);
  drawn.component.openDialogBox(Question);
  await drawn.set();
  expect(drawn.text).toBe('Вопрос');
  drawn.component.close();
  await drawn.set();
  expect(drawn.text).toBe('');
});
