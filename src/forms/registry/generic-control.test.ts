/*
 * Checks that `GenericControl` draws the component registered for a model's type and follows
 * changes of model and type. `BoxControl` takes the place of the text control, printing the
 * model's name in brackets and noting in `boxes` the values it hears. `Host` adds one inner model
 * and a projected tail, so the text alone tells what is drawn.
 */
import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ControlModel } from '../model/control-model';
import { ControlType } from '../model/control-type';
import { ControlComponentBase } from './control-component-base';
import { FormControlFactoryService } from './form-control-factory.service';
import { GenericControl } from './generic-control';

@Component({ template: `[{{ shown()?.Name }}]` })
class BoxControl extends ControlComponentBase {
  protected override onSetModel(model: ControlModel): void {
    this.listen(model.ValueChanges, (value) => boxes.push([model.Name, value]));
  }
}

@Component({
  imports: [GenericControl],
  template: `<generic-control [model]="model()" [innerControls]="inner">, хвост</generic-control>`,
})
class Host {
  readonly model = signal(new ControlModel('Name', ControlType.Text));
  readonly inner = [new ControlModel('Note', ControlType.Text)];
}

const boxes: unknown[] = [];

describe('generic-control', () => {
  beforeEach(() => {
    boxes.length = 0;
    // Must come before the host is created: the factory keeps a plain map, so a later registration
    // would not make `drawn` compute again.
    TestBed.inject(FormControlFactoryService).registerControl(ControlType.Text, BoxControl);
  });

  it('draws what is registered, and follows model and type', async () => {
    const fixture = TestBed.createComponent(Host);
    const host = fixture.componentInstance;
    const text = async (): Promise<string> => {
      await fixture.whenStable();
      return fixture.nativeElement.textContent.trim();
    };
    expect(await text()).toBe('[Name][Note], хвост');
    host.inner[0].Visible = false;
    expect(await text()).toBe('[Name], хвост');

    const former = host.model();
    host.model.set(new ControlModel('Code', ControlType.Text));
    expect(await text()).toBe('[Code], хвост');
    // The former model still emits, but `listen` let go of it when the new one arrived, so 1 must
    // not appear in `boxes`.
    former.setValue(1);
    host.model().setValue(2);
    expect(boxes).toEqual([['Code', 2]]);

    // Only the type changes, on the same model. Hidden has no component, and the projected tail
    // must remain.
    host.model().Type = ControlType.Hidden;
    expect(await text()).toBe(', хвост');
  });

  it('says in development which type nobody draws', async () => {
    const warn = vi.spyOn(console, 'warn').mockReturnValue();
    const fixture = TestBed.createComponent(Host);
    fixture.componentInstance.model.set(new ControlModel('Pin', ControlType.PinCode));
    // Otherwise the inner control would add `[Note]` to the text compared below.
    fixture.componentInstance.inner[0].Visible = false;
    await fixture.whenStable();
    expect(warn.mock.calls.join()).toContain('PinCode');
    expect(fixture.nativeElement.textContent).toBe(', хвост');
    warn.mockRestore();
  });
});
