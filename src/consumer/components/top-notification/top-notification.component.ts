/*
 * Slides a banner in, keeps it for a while and tells its owner when it has gone. After the first
 * turn the card is shown and, unless switched off, a timer for closing starts. Tap, close button,
 * swipe, that timer and the service's `$clear` all end in `close`, which hides the card and emits
 * `closed` once the slide is over. The component does not remove itself: that is left to whoever
 * listens.
 */
import { Component, type OnDestroy, type OnInit, inject, input, output, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { type IBanner, NotificationControllerService } from '../../services/dialogs/notification-controller.service';
import { PortraitComponent } from '../photo/portrait.component';

const SLIDE = 300;
/**
 * Pixels a finger must exceed, in whatever direction.
 */
const SWIPE = 24;

/** A card that slides in at the top, over whatever is shown, and leaves by itself. */
@Component({
  selector: 'top-notification',
  imports: [IonIcon, PortraitComponent, TranslatePipe],
  template: `
    <div class="card" [class.shown]="isShown()" (touchstart)="startSwipe($event)" (touchmove)="swipe($event)">
      <button class="body" type="button" (click)="onClick()">
        @if (banner().url; as url) {
          <app-portrait [photo]="url" [name]="banner().title" />
        }
        <span class="text">
          @if (banner().title; as title) {
            <strong class="one-line" dir="auto">{{ title }}</strong>
          }
          <span>
            <span class="words" dir="auto">{{ banner().msg }}</span>
          </span>
        </span>
      </button>
      <button class="icon-button" type="button" [attr.aria-label]="'CLOSE' | translate" (click)="close()">
        <ion-icon name="close-outline" aria-hidden="true" />
      </button>
    </div>
  `,
  styleUrl: './top-notification.component.scss',
})
export class TopNotificationComponent implements OnInit, OnDestroy {
  readonly banner = input.required<IBanner>();
  readonly closed = output<void>();

  protected readonly isShown = signal(false);
  private appearing?: ReturnType<typeof setTimeout>;
  private autoCloser?: ReturnType<typeof setTimeout>;
  /**
   * Also the sign that the banner is leaving: once set it is never unset.
   */
  private remover?: ReturnType<typeof setTimeout>;
  private swipeStart = { x: 0, y: 0 };

  constructor() {
    const { $clear } = inject(NotificationControllerService);
    // `takeUntilDestroyed` without an argument works only in an injection context, such as this
    // constructor.
    $clear.pipe(takeUntilDestroyed()).subscribe(() => this.close());
  }

  ngOnInit(): void {
    // The defaults stand in for undefined only, so a `duration` of 0 remains 0 and keeps the
    // banner open.
    const { duration = 5000, autoClose = true } = this.banner();
    // In a later turn, so that there is a first place to slide from.
    this.appearing = setTimeout(() => {
      this.isShown.set(true);
      if (autoClose && duration > 0) this.autoCloser = setTimeout(() => this.close(), duration);
    });
  }

  ngOnDestroy(): void {
    // Includes `remover`, as an output must not emit once its component is destroyed.
    [this.appearing, this.autoCloser, this.remover].forEach(clearTimeout);
  }

  protected onClick(): void {
    // The card can still be tapped while it slides out; this keeps `onTap` from running twice.
    if (this.remover) return;
    this.banner().onTap?.();
    this.close();
  }

  /**
   * May be called repeatedly, as each further move of a swipe does: `??=` keeps the first timer,
   * so `closed` comes once. Stopping `appearing` keeps a banner closed early from showing after
   * all.
   */
  protected close(): void {
    [this.appearing, this.autoCloser].forEach(clearTimeout);
    this.isShown.set(false);
    this.remover ??= setTimeout(() => this.closed.emit(), SLIDE);
  }

  protected startSwipe({ touches: [touch] }: TouchEvent): void {
    this.swipeStart = { x: touch.clientX, y: touch.clientY };
  }

  protected swipe({ touches: [touch] }: TouchEvent): void {
    // Straight distance from where the touch began: 15 across and 20 down make 25 and close the
    // banner, 24 straight down does not.
    const distance = Math.hypot(touch.clientX - this.swipeStart.x, touch.clientY - this.swipeStart.y);
    if (distance > SWIPE) this.close();
  }
}
