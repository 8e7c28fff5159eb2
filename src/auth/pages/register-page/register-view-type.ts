/** What the registration page shows; `Default` is a page of its own. */
export enum RegisterViewType {
  Choice = 'Choice',
  Default = 'Default',
  UBS = 'UBS',
}
