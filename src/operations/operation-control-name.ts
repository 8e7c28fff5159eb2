/** The controls that the forms of operations share. */
export enum OperationControlName {
  SrcProduct = 'SrcProduct',
  TgtProduct = 'TgtProduct',
  Fio = 'Fio',
  Amount = 'Amount',
  Comment = 'Comment',
  Phone = 'Phone',
  Message = 'Message',
  Checkbox = 'Checkbox',
  Description = 'Description',
}
