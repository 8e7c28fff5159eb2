import { tracked } from '@bank/core/reactive/tracked';

/** One tab; records may carry further fields of their screen. */
export interface Tab {
  /** The tab's key. */
  action: unknown;
  title: string;
  isActive?: boolean;
  /** A locked tab can be seen, not chosen. */
  isLocked?: boolean;
}

/** The tabs of a strip, one of them active. */
export class TabListModel<T extends Tab = Tab> {
  @tracked accessor list: readonly T[] = [];

  constructor(list: readonly T[]) {
    this.list = list;
    if (!this.getActiveTab()) this.changeTab(0);
  }

  /** An index outside the list leaves no tab active. */
  changeTab(index: number): void {
    this.list = this.list.map((tab, place) => ({ ...tab, isActive: place === index }));
  }

  getActiveTab(): T | undefined {
    return this.list.find((tab) => tab.isActive);
  }

  /** The active tab's index, -1 when there is none. */
  getIsActive(): number {
    return this.list.findIndex((tab) => tab.isActive);
  }

  getActiveIndex(action: T['action']): number {
    return this.list.findIndex((tab) => tab.action === action);
  }

  setActiveTab(action: T['action']): void {
    this.changeTab(this.getActiveIndex(action));
  }
}
