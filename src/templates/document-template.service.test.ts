import { TestBed } from '@angular/core/testing';
import { firstValueFrom as one } from 'rxjs';
import { StandInBank } from '@bank/core/requests/testing/stand-in-bank';
import { DocumentService } from '@bank/operations/documents/document.service';
import { DocumentType } from '@bank/operations/documents/document-enums';
import { DocumentModel } from '@bank/operations/documents/document-model';
import { DocumentTemplateService } from './document-template.service';
import { TemplateDescriptionModel } from './model/document-template-model';

describe('a template made from a document', () => {
  const bank = new StandInBank();

  it('gets a schedule by its code, and loses it only when the bank has cancelled it', async () => {
    await bank.signIn('demo');
    const templates = TestBed.inject(DocumentTemplateService);
    const type = DocumentType.doc_service;
    const document = new DocumentModel(
      type,
      await one(TestBed.inject(DocumentService).saveDocument(type, {})),
    );
    const template = await one(templates.createTemplate(document, new TemplateDescriptionModel()));
    expect(templates.Storage.getById(template.Id)).toBe(template);
    expect(await one(templates.deleteRegularTemplate(template.Id))).toMatchObject({
      Result: false,
    });
    expect(template.Plan.Postpone).toBe(true);

    const request = { templateId: template.Id, Period: 'week' };
    const confirmation = await one(templates.createRegularTemplate(request));
    expect(await one(templates.confirmRegularTemplate(confirmation))).toBe(false);
    const [{ text }] = await bank.look<{ text: string }[]>('messages');
    confirmation.ConfirmationTypeModel!.InputField = text.replace(/\D/g, '');
    expect(await one(templates.confirmRegularTemplate(confirmation))).toBe(true);
    await one(templates.loadTemplatesPlan([template]));
    expect(template.Plan.Period).toBe('week');

    await one(templates.deleteRegularTemplate(template.Id));
    expect(template.Plan.Period).toBeNull();
  });
});
