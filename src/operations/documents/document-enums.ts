// The bank sends and receives the names of the numbered members; models keep the numbers.

export enum DocumentType {
  unknown = 0,
  doc_service = 1,
  doc_pay_selffree = 2,
  doc_pay_transfer_rur = 3,
  doc_pay_transfer_curr = 4,
  transfer_by_phone = 5,
  doc_invoice = 6,
  request_open_acc = 7,
  doc_transfer = 8,
}

/** The documents of private clients. */
export enum DocumentModule {
  ibankfl = 1,
}

export enum DocumentStatus {
  new = 0,
  draft = 1,
  delete = 2,
  end = 3,
  decline = 4,
  cancel = 5,
}

export enum DocumentSignStatus {
  signed = 0,
  not_signed = 1,
}

/** The kind of recipient of a transfer. */
export enum CorrDirection {
  AnotherBank = 1,
  Account = 2,
  Card = 3,
  Phone = 4,
}

/** What may be done with a document or a past operation. */
export enum DocumentAction {
  create_template = 'create_template',
  delete = 'delete',
  sign_on_client = 'sign_on_client',
  create = 'create',
  update_template = 'update_template',
  print = 'print',
  delete_sign = 'delete_sign',
  view = 'view',
  import = 'import',
  copy = 'copy',
  resendToBank = 'resendToBank',
  control = 'control',
  save_draft = 'save_draft',
  update = 'update',
  sign_and_send = 'sign_and_send',
  send = 'send',
  sign_list = 'sign_list',
  show_ledger = 'show_ledger',
  upload_signed_doc = 'upload_signed_doc',
  forSendToBank = 'forSendToBank',
  change_status = 'change_status',
  show_receipt = 'show_receipt',
  save = 'save',
  receipt = 'receipt',
  repeat = 'repeat',
  createTemplate = 'createTemplate',
}

/** A member of a numbered enumeration, by its number or its name. */
export type Member<Members> = Members[keyof Members] | keyof Members;

/** The number of a member that is given by name or number; none for a stranger. */
export function numberOf<Members extends object>(
  members: Members,
  member: string | number | undefined,
): Members[keyof Members] | undefined {
  if (member === undefined || !Object.hasOwn(members, member)) return undefined;
  const found = members[member as keyof Members];
  return typeof found === 'number' ? found : (Number(member) as Members[keyof Members]);
}

/** The value as it was given, when it is the name or number of a member. */
export function keptMember<Members extends object>(
  members: Members,
  member: string | number | undefined,
): Member<Members> | undefined {
  return numberOf(members, member) === undefined ? undefined : (member as Member<Members>);
}
