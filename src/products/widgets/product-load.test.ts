import { Component, ComponentRef, inject, signal, ViewContainerRef } from '@angular/core';
import { ComponentFixture, TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import { ProductCache } from '../product-cache';
import { figuresOf, productLoad } from './product-load';

const revision = signal(0);

@Component({ selector: 'sample-page', template: '' })
class Page {
  readonly model = signal({ Id: 'first' });
  readonly read: string[] = [];

  readonly list = productLoad(() => of(this.read.push('list')));
  readonly figures = figuresOf(this.model, ({ Id }) => of(this.read.push(Id)));
}

/** Pages lie in it as in the toolkit's outlet. */
@Component({ template: '' })
class Outlet {
  readonly pages = inject(ViewContainerRef);
}

describe('what a screen reads of products', () => {
  let fixture: ComponentFixture<Outlet>;
  let page: ComponentRef<Page>;

  /** What has been read since it was last asked. */
  const news = async (): Promise<string[]> => {
    await fixture.whenStable();
    return page.instance.read.splice(0);
  };
  const change = (): void => revision.update((now) => now + 1);

  beforeEach(() => {
    TestBed.configureTestingModule({
      providers: [{ provide: ProductCache, useValue: { revision } }],
    });
    fixture = TestBed.createComponent(Outlet);
    page = fixture.componentInstance.pages.createComponent(Page);
  });

  it('is read at first and once after several changes; figures also for another product', async () => {
    expect(await news()).toEqual(['list', 'first']);
    change();
    change();
    expect(await news()).toEqual(['list', 'first']);
    page.instance.model.set({ Id: 'second' });
    expect(await news()).toEqual(['second']);
  });

  it('waits beneath another page, and is read when its own is shown', async () => {
    await news();
    page.changeDetectorRef.detach();
    change();
    expect(await news()).toEqual([]);
    page.changeDetectorRef.reattach();
    expect(await news()).toEqual(['list', 'first']);
  });
});
