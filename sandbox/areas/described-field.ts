/** When `field` has the value `compare`, the `target` of the described field holds. */
export const when = (field: string, compare: string, ...targets: string[]) =>
  targets.map((target) => ({ field, target, compare }));

type Described = readonly [name: string, type: string, title: string, more?: object];

/** One group of a form's description. Fields are editable and mandatory unless they say otherwise. */
export const describedFields = (...fields: Described[]) =>
  fields.map(([NAME, TYPE, TITLE, more], place) => ({
    PID: { NAME },
    PROPERTIES: { TYPE, TITLE, ORDER: (place + 1) * 10, EDIT: 1, MANDATORY: 1, ...more },
  }));
