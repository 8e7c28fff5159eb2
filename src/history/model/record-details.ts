import { StatementDetailsModel } from './statement-details-model';
import { StatementRecord } from './statement-record';

/** Gives a record the tables and the buttons of its details, from what it knows by now. */
export function fillDetails(record: StatementRecord): void {
  const details = new StatementDetailsModel(record);
  details.setAcquirerRequisitesTableByViewModel(record);
  details.setParamsTable(record);
  details.setActionBtns(record);
  details.setPaymentOrderRequisites(record);
  const { ParamsTable, Actions, PaymentOrderAttributes, AcquirerRequisitesTable } = details;
  record.StatementDetails = {
    ParamsTable,
    Actions,
    PaymentOrderAttributes,
    AcquirerRequisitesTable,
  };
}
