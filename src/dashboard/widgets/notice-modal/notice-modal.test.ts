import { TestBed } from '@angular/core/testing';
import { OpenLinkMobileService } from '@bank/core/links/open-link-mobile.service';
import { ModalService } from '@bank/core/modal/modal.service';
import { Cabinet } from '@bank/shell/testing/cabinet';
import { NoticeModalComponent } from './notice-modal';

describe('a notice of the bank', () => {
  const cabinet = new Cabinet();

  it.each([
    ['<a data-link="/cabinet/payment"><b>здесь</b></a>', '/cabinet/payment'],
    ['<a data-action="loyalty-rules" data-link="/other"><b>здесь</b></a>', 'LoyaltyRules.pdf'],
  ])('follows a tap inside %s', async (info, link) => {
    const checkLinkAndOpen = vi.fn();
    await cabinet.enter('second', '/cabinet/main', [
      { provide: OpenLinkMobileService, useValue: { checkLinkAndOpen } },
    ]);
    await cabinet.sees('Счета и карты');
    const container = TestBed.inject(ModalService).showModal(NoticeModalComponent);
    container?.InnerComponent?.instance.initialize({ info });
    await container?.open();
    await cabinet.sees('здесь');
    cabinet.all('notice-modal b')[0].click();
    await cabinet.until(() =>
      expect(checkLinkAndOpen.mock.calls).toEqual([[expect.stringContaining(link)]]),
    );
  });
});
