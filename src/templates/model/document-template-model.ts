import { DocumentType } from '@bank/operations/documents/document-enums';
import { DocumentInfoModel } from '@bank/operations/documents/document-info-model';
import { DocumentModel } from '@bank/operations/documents/document-model';
import { DocumentInfoRecord } from '@bank/operations/documents/document-records';
import { TemplatePlanModel } from './template-plan-model';

export enum DocumentTemplateStatus {
  new = 0,
  planned = 1,
  error = 2,
}

export interface DocumentTemplateRecord extends DocumentInfoRecord {
  imageUri?: string;
  hoverImageUri?: string;
  orderNum?: string | number;
  status?: keyof typeof DocumentTemplateStatus;
  statusCaption?: string;
  errorMessage?: string;
}

export class TemplateDescriptionModel {
  Id?: string;
  Name?: string;
  Description?: string;
  ImageUri?: string;
  HoverImageUri?: string;
  /** Pictures to save. */
  Image?: string;
  HoverImage?: string;

  fromDto(record: DocumentTemplateRecord): void {
    this.Id = record.id;
    this.Name = record.name;
    this.Description = record.description;
    this.ImageUri = record.imageUri;
    this.HoverImageUri = record.hoverImageUri;
  }

  toDto() {
    return {
      id: this.Id,
      name: this.Name,
      description: this.Description,
      image: this.Image || undefined,
      hoverImage: this.HoverImage || undefined,
    };
  }
}

/** A template made from a document of the bank's REST interface. */
export class DocumentTemplateModel extends DocumentInfoModel {
  declare Id: string;
  TemplateDescription = new TemplateDescriptionModel();
  readonly Plan = new TemplatePlanModel();
  OrderNum?: number;
  Status?: DocumentTemplateStatus;
  StatusCaption?: string;
  ErrorMessage?: string;

  static fromDocument(
    document: DocumentModel,
    description?: TemplateDescriptionModel,
  ): DocumentTemplateModel {
    const template = new DocumentTemplateModel(document.getDocumentInfo() as DocumentInfoRecord);
    template.setDocumentDetail(document);
    if (description) template.updateDescription(description);
    return template;
  }

  override fromDto(record: DocumentTemplateRecord): void {
    this.TemplateDescription.fromDto(record);
    this.OrderNum = record.orderNum === undefined ? undefined : parseInt(`${record.orderNum}`, 10);
    this.Status = record.status && DocumentTemplateStatus[record.status];
    this.StatusCaption = record.statusCaption;
    this.ErrorMessage = record.errorMessage;
  }

  updateDescription(description: TemplateDescriptionModel): void {
    this.TemplateDescription = description;
  }

  toCreateQueryParams() {
    return {
      document_id: this.DocumentDetail?.Id,
      use_default_image: this.DocumentDetail?.DocumentType === DocumentType.doc_service,
    };
  }

  setTemplateId(id: string): void {
    this.Id = this.TemplateDescription.Id = id;
  }
}

export class PlanCancelResult {
  readonly Result: boolean;
  readonly ErrorMessage: string;

  constructor(reply?: { result?: string; errorMessage?: string } | null) {
    this.Result = reply?.result === 'true';
    this.ErrorMessage = reply?.errorMessage ?? '';
  }
}
