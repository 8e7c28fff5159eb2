import { TestBed } from '@angular/core/testing';
import {
  OnboardingPopupModel,
  OnboardingScreen,
} from '@bank/core/onboarding/onboarding-popup-model';
import { AdvertisedLinkService } from '../../advertised-link.service';
import { StoriesModalComponent } from './stories-modal';

const markup = (text: string): OnboardingScreen => ({ show: 'true', innerHtml: `<p>${text}</p>` });

function play(...screen: OnboardingScreen[]) {
  vi.useFakeTimers();
  TestBed.configureTestingModule({ providers: [{ provide: AdvertisedLinkService, useValue: {} }] });
  const view = TestBed.createComponent(StoriesModalComponent);
  const element: HTMLElement = view.nativeElement;
  const closed = vi.fn();
  view.componentInstance.initialize([new OnboardingPopupModel({ screen })]);
  view.componentInstance.cancel.subscribe(closed);
  const wait = async (time: number) => {
    TestBed.tick();
    await vi.advanceTimersByTimeAsync(time);
    TestBed.tick();
  };
  const touch = async (name: string, time: number) => {
    const zone = element.querySelector(`[aria-label="${name}"]`);
    const send = (type: string) => {
      const event = new MouseEvent(type, { bubbles: true, detail: 1 });
      zone?.dispatchEvent(Object.defineProperty(event, 'timeStamp', { value: Date.now() }));
    };
    send('pointerdown');
    await wait(time);
    send('pointerup');
    send('click');
    await wait(0);
  };
  TestBed.tick();
  return { element, closed, wait, touch, text: () => element.textContent.trim() };
}

describe("the viewer of the bank's announcements", () => {
  afterEach(() => vi.useRealTimers());

  it('gives each slide ten seconds, not counting a hold, and closes after the last', async () => {
    const { wait, touch, text, closed } = play(
      markup('A'),
      { innerHtml: 'off' },
      { ...markup('B'), show: 'false', showNew: 'true' },
    );
    await wait(6000);
    await touch('Следующий слайд', 20_000);
    await wait(3900);
    expect(text()).toBe('A');
    await wait(100);
    expect(text()).toBe('B');
    await wait(10_000);
    expect(closed).toHaveBeenCalledOnce();
  });

  it('turns at a touch under 300 ms, and replays the first slide at a step back', async () => {
    const { wait, touch, text } = play(markup('A'), markup('B'));
    await wait(9000);
    await touch('Предыдущий слайд', 10);
    await wait(9000);
    await touch('Следующий слайд', 300);
    expect(text()).toBe('A');
    await touch('Следующий слайд', 299);
    expect(text()).toBe('B');
  });

  it('waits for whoever turns the slides by keys', async () => {
    const { element, wait, text, closed } = play(markup('A'), markup('B'));
    element.querySelector<HTMLElement>('[aria-label="Следующий слайд"]')?.click();
    await wait(60_000);
    expect(text()).toBe('B');
    expect(closed).not.toHaveBeenCalled();
  });

  it('waits for pictures, a broken one too, but not again for the same ones', async () => {
    const slide = { show: 'true', imgBg: 'ground.png', img: 'broken.png' };
    const { element, wait, text } = play({ ...slide, title: 'A' }, { ...slide, title: 'B' });
    const [ground, picture] = element.querySelectorAll('img');
    ground.dispatchEvent(new Event('load'));
    await wait(20_000);
    expect(element.querySelector('.loader')).not.toBeNull();
    picture.dispatchEvent(new Event('error'));
    await wait(10_000);
    expect(text()).toBe('B');
    expect(element.querySelector('.loader')).toBeNull();
  });

  it('keeps the layout of markup, and nothing that runs or loads', () => {
    const { element } = play({
      show: 'true',
      innerHtml:
        '<div id="one" onclick="steal()" style="position:absolute;background-image:url(//elsewhere)"></div>',
    });
    expect(element.querySelector('#one')?.outerHTML).toBe(
      '<div id="one" style="position: absolute;"></div>',
    );
  });

  it('closes at once with nothing to play', async () => {
    const { wait, closed } = play({ innerHtml: 'off' });
    await wait(0);
    expect(closed).toHaveBeenCalledOnce();
  });
});
