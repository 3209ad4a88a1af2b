/*
 * Checks how a banner leaves: by itself, by a tap, by its close button, by a swipe or through the
 * service. `show` brings each banner to the point where it has appeared, and the tests then move a
 * fake clock and look at two shared fakes, one for the tap and one for the end.
 */
import { type ComponentFixture, TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import '../../../theme/icons';
import {
  type IBannerOptions,
  NotificationControllerService,
} from '../../services/dialogs/notification-controller.service';
import { TopNotificationComponent } from './top-notification.component';

/**
 * Has to equal the component's own constant, which is not exported.
 */
const SLIDE = 300;

describe('TopNotificationComponent', () => {
  const onTap = vi.fn();
  const closed = vi.fn();

  beforeEach(() => {
    // Comes before the component is made, so that its timers run on the fake clock.
    vi.useFakeTimers();
    [onTap, closed].forEach((fake) => fake.mockReset());
    TestBed.configureTestingModule({ providers: [provideTranslateService()] });
  });
  afterEach(() => vi.useRealTimers());

  /** Shows a banner and waits until it has slid in. */
  function show(options: IBannerOptions = {}): ComponentFixture<TopNotificationComponent> {
    const fixture = TestBed.createComponent(TopNotificationComponent);
    // The options come last and so replace the defaults.
    fixture.componentRef.setInput('banner', { id: 1, msg: 'New order', onTap, ...options });
    fixture.componentInstance.closed.subscribe(closed);
    fixture.detectChanges();
    // The banner appears in a timer without delay; this runs it, which also starts the one for
    // closing.
    vi.advanceTimersByTime(1);
    return fixture;
  }

  const button = ({ nativeElement }: ComponentFixture<unknown>, name: 'body' | 'icon-button') =>
    nativeElement.querySelector(`.${name}`) as HTMLButtonElement;

  // Has only what the component reads from a touch event.
  const touch = (x: number) => ({ touches: [{ clientX: x, clientY: 0 }] });

  it('closes by itself after five seconds, which is no tap', () => {
    show();
    // The clock stood at 1 after `show`, so this reaches 5299, just short of 5000 for the stay and
    // 300 for the slide.
    vi.advanceTimersByTime(5000 + SLIDE - 2);
    expect(closed).not.toHaveBeenCalled();
    vi.advanceTimersByTime(2);
    expect(closed).toHaveBeenCalledOnce();
    expect(onTap).not.toHaveBeenCalled();
  });

  it.each([{ autoClose: false }, { duration: 0 }])('stays until the user acts with %o', (options) => {
    show(options);
    vi.advanceTimersByTime(60_000);
    expect(closed).not.toHaveBeenCalled();
  });

  it('acts on the first tap only and leaves', () => {
    const banner = show();
    // Still within the five seconds, so the closing timer is pending at the tap. The long wait
    // below would reveal a second `closed` from it.
    vi.advanceTimersByTime(4000);
    button(banner, 'body').click();
    button(banner, 'body').click();
    vi.advanceTimersByTime(10_000);
    expect(onTap).toHaveBeenCalledOnce();
    expect(closed).toHaveBeenCalledOnce();
  });

  it.each<[string, (banner: ComponentFixture<TopNotificationComponent>) => void]>([
    ['its close button', (banner) => button(banner, 'icon-button').click()],
    [
      'a swipe',
      ({ debugElement: { children } }) => {
        // Moves 40 pixels, more than the 24 that make a swipe. The handlers of the card are called
        // directly with plain objects.
        children[0].triggerEventHandler('touchstart', touch(0));
        children[0].triggerEventHandler('touchmove', touch(40));
      },
    ],
    ['the service', () => TestBed.inject(NotificationControllerService).clearNotifications()],
  ])('leaves without acting on %s', (_name, close) => {
    // Without closing by itself, so that only the way under test can end the banner.
    close(show({ autoClose: false }));
    vi.advanceTimersByTime(SLIDE);
    expect(closed).toHaveBeenCalledOnce();
    expect(onTap).not.toHaveBeenCalled();
  });
});
