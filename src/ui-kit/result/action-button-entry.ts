/** One button under the details or the result of an operation. */
export interface ActionButtonEntry {
  action: string;
  title: string;
  /** Means the opposite of its name: true or absent draws the button, false leaves it out. */
  disabled?: boolean;
}

/** The actions that have a picture. */
export enum OperationAction {
  createTemplate = 'create-template',
  toTemplates = 'to-templates',
  repeat = 'repeat',
  share = 'share',
  toMain = 'to-main',
}
