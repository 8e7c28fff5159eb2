import type { TDocumentDefinitions } from 'pdfmake/interfaces';

export type {
  Content as PdfContent,
  StyleDictionary as PdfStyles,
  TableCell as PdfTableCell,
  CustomTableLayout as PdfTableLayout,
} from 'pdfmake/interfaces';

/**
 * What the builder makes a PDF of. An `image` is a data address or the path of one of the
 * application's own files. The only functions allowed are those of a table's `layout`, and they are
 * asked for the number of a line and the table, never for a single cell.
 */
export type PdfDefinition = TDocumentDefinitions;
