import { PdfDefinition } from '@bank/files/builder/pdf-definition';
import { PrintableRow } from '@bank/files/documents/info-row';
import { OperationReceiptPdfDocument } from '@bank/files/documents/operation-receipt-pdf-document';
import { RequisitesPdfDocument } from '@bank/files/documents/requisites-pdf-document';

const ACCOUNT = '40817810000000000001';

const rows = (values: Record<string, string>): PrintableRow[] =>
  Object.entries(values).map(([text, value]) => ({ text, value: [value], show: true }));

export function sampleReceipt(): PdfDefinition {
  const details = {
    OperationTable: rows({
      'Дата и время совершения операции': '09.03.26 14:05',
      'Счёт списания': ACCOUNT,
      Сумма: '2 500,50 ₽',
      Комиссия: '25,00 ₽',
      Итого: '2 525,50 ₽',
    }),
    VendorRequisites: rows({ Получатель: 'ООО «Тёплый дом»', ИНН: '7701000000' }),
    StatusTitle: 'Processed',
  };
  return new OperationReceiptPdfDocument(details, { Title: 'Оплата отопления' }).pdfContent;
}

export function sampleRequisites(): PdfDefinition {
  const requisites = rows({
    Получатель: 'Иванова Мария Сергеевна',
    'Номер счёта': ACCOUNT,
    'Банк получателя': 'Банк «ЛЮВ» (АО)',
    БИК: '044599901',
    'Корреспондентский счёт': '30101810000000000901',
    ИНН: '9705120342',
    КПП: '970501001',
  });
  return new RequisitesPdfDocument(requisites).pdfContent;
}
