/** What a swiped row of operations offers. */
export enum OperationActionType {
  template = 'template',
  repeat = 'repeat',
}

export interface OperationActionMenuItemOptions {
  title: string;
  action: string;
  active?: boolean;
  cssClass?: string;
  order?: number;
  mainMenu?: boolean;
  icon?: string;
}

/**
 * An action needs a title here before `createModel` can build it.
 */
const titles: Partial<Record<string, string>> = {
  [OperationActionType.template]: 'Шаблон',
  [OperationActionType.repeat]: 'Повторить',
};

/** One action of a swipe menu. */
export class OperationActionMenuItemModel {
  Title: string;
  Action: string;
  Active: boolean;
  CssClass: string;
  Order: number;
  MainMenu: boolean;
  Icon?: string;

  constructor(options: OperationActionMenuItemOptions) {
    this.Title = options.title;
    this.Action = options.action;
    // An omitted flag counts as active; an explicit false alone turns the action off.
    this.Active = options.active !== false;
    // An empty class falls back to the action's name as well.
    this.CssClass = options.cssClass || options.action;
    // An explicit order of 0 is kept, and a missing one becomes 1000.
    this.Order = options.order ?? 1000;
    this.MainMenu = options.mainMenu ?? false;
    this.Icon = options.icon;
  }

  /**
   * An action without a title gives undefined, which the caller has to handle.
   */
  static createModel(action: string): OperationActionMenuItemModel | undefined {
    const title = titles[action];
    return title ? new OperationActionMenuItemModel({ title, action }) : undefined;
  }
}
