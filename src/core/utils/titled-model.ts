/** The base of models that are shown under a title. */
export class TitledModel {
  constructor(readonly title: string) {}
}
