import { focusFrame, returnFocus } from './focus-return';

/** A frame that has left the page. */
function goneFrame(): { frame: HTMLElement; panel: HTMLElement } {
  const frame = document.createElement('div');
  frame.className = 'modalContainer';
  return { frame, panel: frame.appendChild(document.createElement('section')) };
}

describe('the focus after a frame has closed', () => {
  afterEach(() => document.body.replaceChildren());

  it('goes on through frames that have gone too, to the first opener', () => {
    const opener = document.body.appendChild(document.createElement('button'));
    const [offer, message] = [goneFrame(), goneFrame()];
    focusFrame(offer.frame, offer.panel, opener);
    focusFrame(message.frame, message.panel, offer.panel);
    returnFocus(message.frame);
    expect(document.activeElement).toBe(opener);
  });

  it('stops looking among frames that were opened from each other', () => {
    const [offer, refusal, success] = [goneFrame(), goneFrame(), goneFrame()];
    focusFrame(refusal.frame, refusal.panel, offer.panel);
    focusFrame(offer.frame, offer.panel, refusal.panel);
    focusFrame(success.frame, success.panel, offer.panel);
    // An endless search could not be timed out.
    let looks = 0;
    offer.panel.closest = () => {
      if (++looks > 100) throw new Error('The search goes round in a circle');
      return offer.frame;
    };
    expect(() => returnFocus(success.frame)).not.toThrow();
  });
});
